#include "engine/ui/UiComponents.h"

#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"

namespace engine {

void AddUiComponents() {
    ComponentTypes::Add<LayoutElement>("LayoutElement");
    ComponentTypes::Add<ContentFitter>("ContentFitter");
    ComponentTypes::Add<HorizontalGroup>("HorizontalGroup");
    ComponentTypes::Add<VerticalGroup>("VerticalGroup");
    ComponentTypes::Add<GridGroup>("GridGroup");
}

}  // namespace engine
