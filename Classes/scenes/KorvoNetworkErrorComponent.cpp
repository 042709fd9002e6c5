/*
 * Marks the creation, showing and hiding of a panel as pending, and does nothing else yet.
 */
#include "scenes/KorvoNetworkErrorComponent.h"

#include "engine/core/Pending.h"

void KorvoNetworkErrorComponent::createUI()
{
    PENDING("the panel's layout");
}

void KorvoNetworkErrorComponent::show()
{
    PENDING("the panel with its retry button");
}

void KorvoNetworkErrorComponent::hide()
{
    PENDING("the panel with its retry button");
}
