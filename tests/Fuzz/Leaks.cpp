// Linked into each fuzzer: libfontconfig keeps what it has read until the end, and they would stop at that.

extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig"; }
