// Fontconfig refers to its patterns by offsets instead of pointers, so the leak detector takes them for leaks.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\n";
}

// Keeps the leak detector from guessing where libraries that are loaded late, such as graphics drivers, have their
// thread-local variables. After a wrong guess, it would crash at the program's end.
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0:intercept_tls_get_addr=0";
}
