// Fontconfig keeps its patterns by offsets in place of pointers, so that the leak detector cannot see who holds them.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig\n";
}
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}
