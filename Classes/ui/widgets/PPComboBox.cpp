/*
 * Builds a drop-down from a scroll view with the entries, a header that opens it on a tap, and a
 * node showing a copy of the chosen entry; setOpen() shows either the list or the other two. A
 * tapped entry reports through its delegate to selected(), which stores its tag and data, swaps
 * the copy and closes the list. The sizes must be set before addItem() is called, because it works
 * out each position from them.
 */
#include "ui/widgets/PPComboBox.h"

#include "engine/ui/ScrollView.h"
#include "ui/Screen.h"
#include "ui/UIHelper.h"

#include <algorithm>

using engine::Size;

namespace {

constexpr Size kFirstSize{100, 100};
constexpr ui::TapOptions kPlainTap{.sound = ui::Sound::None, .lock = false};

void makePanel(engine::Layout* panel, engine::Color color)
{
    panel->setAnchorPoint({0, 1});
    panel->setContentSize(kFirstSize);
    panel->setBackground(color, 178);
    panel->setSwallowTouches(false);
}

}  // namespace

bool PPBox::init()
{
    if (!Layout::init()) return false;
    makePanel(this, engine::Color::gray);
    label_ = ui::add(this, engine::Text::create(), UIPoint::Left);
    const auto report = [this] {
        // The delegate is a weak reference, so a tap does nothing once the delegate is removed or
        // gone.
        if (delegate_) delegate_->selected(this);
    };
    ui::onTap(this, report, kPlainTap);
    return true;
}

void PPBox::setBoxSize(Size size)
{
    setContentSize(size);
    ui::place(label_, UIPoint::Left);
}

void PPBox::setString(std::string_view text) { label_->setString(text); }

void PPBox::setFontSize(float size) { label_->setFontSize(size); }

// ---- The combo box

bool PPComboBox::init()
{
    list_ = ui::add(this, engine::ScrollView::create());
    makePanel(list_, engine::Color::black);
    display_ = ui::add(this, Node::create());
    header_ = ui::add(this, engine::Layout::create());
    makePanel(header_, engine::Color::black);
    ui::onTap(header_, [this] { showList(); }, kPlainTap);
    hideList();
    return true;
}

void PPComboBox::setContentSize(Size size)
{
    // The size goes to the list alone; the node's own content size stays as it was, which is why
    // getComboBoxSize() asks the list.
    list_->setContentSize(size);
    list_->setInnerSize(size);
}

Size PPComboBox::getComboBoxSize() const { return list_->getContentSize(); }

void PPComboBox::initializeComboBox(int count, Size entrySize)
{
    header_->setContentSize(entrySize);
    UIHelper::setScrollViewInnerSize(list_, count, 1, entrySize);
}

void PPComboBox::addItem(PPBox* box)
{
    box->setPPBoxDelegate(this);
    // Entries hang from their top left corner, so this is the top edge. With an inner height of
    // 300 and entries 50 high, the third one finds two in the vector and gets 300 - 50 * 2 = 200.
    // The push_back() must therefore come after this line.
    box->setPosition(0, list_->getInnerSize().height - header_->getContentSize().height * float(entries_.size()));
    list_->addChild(box);
    entries_.push_back(box);
}

void PPComboBox::clear()
{
    for (PPBox* entry : entries_) entry->removeDelegate();
    entries_.clear();
    list_->removeAll();
    display_->removeAll();
}

void PPComboBox::selected(PPBox* box)
{
    // A box that is no longer in the list, for example after clear(), can't change the choice.
    if (std::ranges::find(entries_, box, &engine::Hold<PPBox>::get) == entries_.end()) return;
    chosenTag_ = box->getTag();
    chosenData_ = box->getUserData();
    chosenEntry_ = chosenData_.as<PPBox>();

    engine::Widget* copy = box->clone();
    copy->setPosition(0, 0);
    copy->setTouchEnabled(false);
    display_->removeAll();
    display_->addChild(copy);
    hideList();
}

// From now on the header's background is transparent, so that the chosen entry shows through it.
void PPComboBox::showList()
{
    header_->setBackgroundOpacity(0);
    setOpen(true);
}

void PPComboBox::hideList() { setOpen(false); }

void PPComboBox::setOpen(bool open)
{
    list_->setVisible(open);
    header_->setVisible(!open);
    display_->setVisible(!open);
}
