// Fontconfig keeps its patterns by offsets in place of pointers, so that the leak detector cannot see who holds them.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\n";
}

// The detector guesses where threads keep the variables of libraries that are loaded late, as graphics drivers are.
// When such a block happens to begin 16 bytes into a page, it guesses wrong and crashes at the program's end.
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0:intercept_tls_get_addr=0";
}
