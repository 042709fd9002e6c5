#pragma once

#include "menu/MenuDelegates.h"
#include "menu/MenuIds.h"
#include "ui/Screen.h"
#include "ui/UpdateUIDelegate.h"
#include "ui/widgets/SubContents.h"

class ContainerTip;

/// Base of the panels inside a menu screen: a layout with an "area", the hero or item that it shows, and the owners that it talks to.
class MenuContentInterface : public engine::Node, protected ui::Parts {
public:
    virtual void setData(const engine::Payload& data) = 0;
    virtual void setHeroID(int heroId) { heroId_ = heroId; }
    virtual void setItemID(int itemId) { itemId_ = itemId; }
    int getHeroID() const { return heroId_; }
    int getItemID() const { return itemId_; }

    // Each is null when there is none, or when it has gone.
    void setSubContentDelegate(BMSubContentDelegate* body) { body_ = body; }
    BMSubContentDelegate* getSubContentDelegate() const { return body_.get(); }
    void setDelegate(UpdateUIDelegate* owner) { owner_ = owner; }
    UpdateUIDelegate* getDelegate() const { return owner_.get(); }
    void setSlideDelegate(SlideDelegate* slider) { slider_ = slider; }
    SlideDelegate* getSlideDelegate() const { return slider_.get(); }

protected:
    /// Its parts are the ones that bind() and onTap() mean. Without a file there is a bare area of 720 × 620, hanging from the origin.
    void loadCsb(std::string_view layoutFile = {});
    engine::Node* getRoot() const { return getPartsRoot(); }
    engine::Node* getArea() const { return area_; }  ///< null for a layout without one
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
