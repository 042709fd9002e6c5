#pragma once

#include "engine/ui/Layout.h"

#include <string_view>
#include <vector>

class PPBox;

namespace engine {
class ScrollView;
class Text;
}  // namespace engine

/// Receives the tapped entry. Must be an engine object; the entries may outlive it.
class PPBoxDelegate {
public:
    virtual ~PPBoxDelegate() = default;
    virtual void selected(PPBox* box) = 0;
};

/// An entry of a combo box. Its tag and its user data say what choosing it means.
class PPBox : public engine::Layout {
public:
    static PPBox* create() { return engine::make<PPBox>(); }
    bool init() override;

    void setBoxSize(engine::Size size);
    void setString(std::string_view text);
    void setFontSize(float size);
    void setPPBoxDelegate(PPBoxDelegate* delegate) { delegate_ = delegate; }
    void removeDelegate() { delegate_ = nullptr; }

private:
    engine::Text* label_ = nullptr;
    engine::Weak<PPBoxDelegate> delegate_;
};

/// A drop-down list whose top left corner is at its position. Leaving the scene empties it, but the choice stays.
class PPComboBox : public engine::Node, public PPBoxDelegate {
public:
    static PPComboBox* create() { return engine::make<PPComboBox>(); }
    bool init() override;

    void setContentSize(engine::Size size) override;  ///< of the open list; call it before initializeComboBox()
    engine::Size getComboBoxSize() const;
    void initializeComboBox(int count, engine::Size entrySize);
    void addItem(PPBox* box);  ///< and becomes the entry's delegate
    void clear();

    void selected(PPBox* box) override;
    const engine::Payload& getSelectData() const { return chosenData_; }
    int getSelectTag() const { return chosenTag_; }
    void showList();
    void hideList();

    void onExit() override { clear(); }

private:
    void setOpen(bool open);

    engine::ScrollView* list_ = nullptr;
    engine::Layout* header_ = nullptr;
    engine::Node* display_ = nullptr;
    std::vector<engine::Hold<PPBox>> entries_;
    engine::Payload chosenData_;
    engine::Hold<PPBox> chosenEntry_;  // held because the data may point to an entry, which must then outlive the list
    int chosenTag_ = 0;
};
