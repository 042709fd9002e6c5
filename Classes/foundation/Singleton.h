#pragma once

/// The one instance of a type: made on first use, destroyed at exit.
template <class T>
class Singleton {
public:
    static T* getInstance()
    {
        static T instance;
        return &instance;
    }
};
