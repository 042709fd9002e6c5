#pragma once

#include <string_view>

class PopupInterface;

/// Makes a popup from the name of its class. The names stand in UIPopupFactory.cpp.
class UIPopupFactory {
public:
    static PopupInterface* create(std::string_view className);  ///< null for a name that has no class
};
