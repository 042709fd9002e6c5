#pragma once

/// The only instance of a type: created on first use, destroyed at exit.
template <class T>
class Singleton {
public:
    static T* getInstance()
    {
        static T instance;
        return &instance;
    }
};
