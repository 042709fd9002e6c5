#include "app/AlertView.h"

#include "engine/host/Host.h"
#include "engine/scene/Events.h"

void AlertView::show()
{
    using engine::Host;
    Host::call(Host::Alert, "show", title_, message_, negative_, positive_, neutral_);
}

void AlertView::pressed(Button button) { engine::Events::send("AlertViewNotification", int(button)); }
