#pragma once

#include "menu/MenuDelegates.h"
#include "menu/MenuIds.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/SubContents.h"

class ContainerTip;

/// The base of the panels inside a menu screen: a layout with an "area", the hero or item that it shows, and its owners.
class MenuContentInterface : public engine::Node, protected ui::Parts {
public:
    virtual void setData(const engine::Payload& data) = 0;
    virtual void setHeroID(int heroId) { heroId_ = heroId; }
    virtual void setItemID(int itemId) { itemId_ = itemId; }
    int getHeroID() const { return heroId_; }
    int getItemID() const { return itemId_; }

    // Each is null if there is none, or if it has been destroyed.
    void setSubContentDelegate(BMSubContentDelegate* body) { body_ = body; }
    BMSubContentDelegate* getSubContentDelegate() const { return body_.get(); }
    void setDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    UpdateUIDelegate* getDelegate() const { return owner_.get(); }
    void setSlideDelegate(SlideDelegate* slider) { slider_ = slider; }
    SlideDelegate* getSlideDelegate() const { return slider_.get(); }

protected:
    /// bind() and onTap() then find its parts. Without a file, the area is empty and 720 × 620, hanging from the origin.
    void loadCsb(std::string_view layoutFile = {});
    engine::Node* getRoot() const { return getPartsRoot(); }
    engine::Node* getArea() const { return area_; }  ///< null for a layout without an area
    void loadTip(int contentId);                     ///< the "?" button, in the area's top right corner

private:
    void createArea();

    engine::Node* area_ = nullptr;
    ContainerTip* tip_ = nullptr;
    engine::Weak<BMSubContentDelegate> body_;
    engine::Weak<UpdateUIDelegate> owner_;
    engine::Weak<SlideDelegate> slider_;
    int heroId_ = 0;
    int itemId_ = 0;
};
