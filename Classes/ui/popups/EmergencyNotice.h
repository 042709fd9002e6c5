#pragma once

#include <string_view>

/// What the server has to tell during play. It stays until the player has closed it, also through a change of scene.
class EmergencyNotice {
public:
    static void show(std::string_view title, std::string_view body, std::string_view link);  ///< a web address gets a button
    static void showAgain();                                                                 ///< in a new scene, if it is not closed yet
};
