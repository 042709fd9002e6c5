#pragma once

#include <memory>

/// The only instance of a type that can also be deleted: created on first use, calling its init() if it has one, and created again after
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
