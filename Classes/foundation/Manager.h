#pragma once

#include <memory>

/// The one instance of a type that can also be given up: made on first use, with its init() where it has one, and anew after
/// deleteInstance(). A Singleton lasts as long as the process.
template <class T>
class Manager {
public:
    static T* getInstance()
    {
        if (!instance) {
            instance = std::make_unique<T>();
            if constexpr (requires { instance->init(); }) instance->init();
        }
        return instance.get();
    }
    static void deleteInstance() { instance.reset(); }

private:
    inline static std::unique_ptr<T> instance;
};
