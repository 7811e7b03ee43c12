#include "app/product/yahtzee/views/common/PetHead.h"

#include "engine/nodes/Clip.h"
#include "engine/nodes/Sheets.h"
#include "engine/nodes/Sprite.h"

void PetHead::onEnter()
{
    Sheets::use(*this, "yahtzee_sd/yahtzee_pet_icon");
    const PetConfig* pet = YahtzeeConfigHelp::getPetConfig(petId_);
    if (!pet)
        return;
    auto frame = std::make_unique<Sprite>("#yahtzee_hall_head.png");
    setSize(frame->size());
    auto* icon = add<Clip>(std::move(frame))->add<Sprite>("#icon_" + pet->icon + ".png");
    icon->setPosition(pet->headPos);
    icon->setScale(pet->headScale);
}
