#pragma once

#include <string_view>

namespace engine {
class EditBox;
class Node;
class Text;
}  // namespace engine

/// One row of the option menu: a title, and a value in a box. If the layout has a text field, the value is an edit box.
class OptionGroupUI {
public:
    void setContainer(engine::Node* container);  ///< without one, the row shows nothing
    void setTitle(std::string_view title);
    void setString(std::string_view value);
    engine::EditBox* getEditBox() const { return editBox_; }  ///< null for a plain value

private:
    void addEditBox(engine::Node* box, engine::Node* field);

    engine::Text* title_ = nullptr;
    engine::Text* value_ = nullptr;
    engine::EditBox* editBox_ = nullptr;
};
