/*
 * Keeps the latest message until its popup is closed, so that it can be shown again after a change
 * of scene. show() stores the message, and showAgain() builds the popup from it, with a second
 * button if there is a web address.
 */
#include "ui/popups/EmergencyNotice.h"

#include "app/Reset.h"
#include "engine/host/Host.h"
#include "ui/popups/PopupBasicNotice.h"
#include "ui/popups/PopupCreator.h"

#include <optional>

using namespace engine;

namespace {

struct Message {
    std::string title, body, link;
};

std::optional<Message> unread;

const ResetAtRestart reset(Reset::Managers, [] { unread.reset(); });

bool isWebAddress(const std::string& link) { return link.starts_with("https://") || link.starts_with("http://"); }

}  // namespace

void EmergencyNotice::show(std::string_view title, std::string_view body, std::string_view link)
{
    unread = {std::string(title), std::string(body), std::string(link)};
    showAgain();
}

void EmergencyNotice::showAgain()
{
    if (!unread) return;
    const bool hasLink = isWebAddress(unread->link);
    auto* notice = PopupCreator::createBasicNoticePopup(hasLink ? 2 : 1, unread->title, unread->body);
    if (!notice) return;
    notice->setName("EmergencyNotice");  // the next notice doesn't replace it
    notice->onExitEvent([notice] {
        // Going away with the old scene is an exit too, but not a closing one, so the message is
        // kept for showAgain().
        if (notice->isClosing()) unread.reset();
    });
    if (!hasLink) return;
    notice->setButton(ButtonPoint::Right, "res/dev/ui/menu/option/img/icon_announcement.png", "");
    // The link is copied, since unread may be empty by the time of the tap.
    notice->onButton(ButtonPoint::Right, [link = unread->link] { Host::openAddress(link); });
}
