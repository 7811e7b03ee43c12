// Fontconfig keeps its patterns by offsets in place of pointers, so that the leak detector cannot see who holds them.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\n";
}

// Keeps the detector from guessing where threads have the variables of libraries that are loaded late, as graphics
// drivers are. Where these begin 16 bytes into a page, it would guess wrong, and crash at the program's end.
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0:intercept_tls_get_addr=0";
}
