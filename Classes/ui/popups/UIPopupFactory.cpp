#include "ui/popups/UIPopupFactory.h"

template class ClassRegistry<PopupInterface>;
