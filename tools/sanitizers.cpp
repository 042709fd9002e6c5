// Part of every program that is built with sanitizers: what they should not hold against us.

/// The software graphics driver, the font list and the desktop's message bus never free all that they take.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:_dri.so\nleak:libEGL_mesa.so\nleak:libLLVM\nleak:libfontconfig.so\nleak:libdbus-1.so\n";
}

/// The leak check takes a thread's variables from a library for an older C library's where they begin a page, and
/// crashes now and then. Unintercepted, they are found through the loader's own memory.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0:intercept_tls_get_addr=0"; }

/// Libraries stay loaded, so that the leak check at the end can still name them.
extern "C" int dlclose(void*) { return 0; }
