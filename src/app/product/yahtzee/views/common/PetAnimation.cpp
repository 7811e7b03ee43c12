#include "app/product/yahtzee/views/common/PetAnimation.h"

#include "app/utils/common/Effects.h"
#include "app/utils/common/KW.h"
#include "engine/layout/Puppet.h"

namespace {

constexpr float kPause = 0.1f;

} // namespace

PetAnimation::PetAnimation(const ItemId& petId, bool isLoop) : petId_(petId), isLoop_(isLoop) {}

void PetAnimation::onEnter()
{
    pet_ = YahtzeeConfigHelp::getPetConfig(petId_);
    if (!pet_ || pet_->standbyFile.empty())
        return;
    createObj(pet_->standbyFile);
    if (isLoop_)
        standByAnimationOneWay();
}

void PetAnimation::wear(Node& crown) const
{
    Node* head = puppet_ ? puppet_->find("head") : nullptr;
    if (!head)
        return;
    const Vec2 place = head->toLocal(crown.parent()->toScreen(crown.position()));
    crown.moveTo(*head, 1);
    crown.setPosition(place);
}

const std::string& PetAnimation::file(Kind kind) const
{
    return kind == Standby ? pet_->standbyFile : kind == Win ? pet_->winFile : pet_->failFile;
}

const std::string& PetAnimation::action(Kind kind) const
{
    return kind == Standby ? pet_->standbyAction : kind == Win ? pet_->winAction : pet_->failAction;
}

void PetAnimation::createObj(const std::string& fileName)
{
    fileName_ = fileName;
    KW::remove(puppet_);
    puppet_ = add(std::make_unique<Puppet>("yahtzee_sd/animate/pet/" + fileName + "/" + fileName + ".skel"), 2);
    puppet_->setAnchor({0.5f, 0});
    puppet_->setHandler([this](Puppet&, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Started)
            next_ = delayCallBack(this, kPause, [this] { goOn(); });
    });
}

void PetAnimation::play(Kind kind, bool loop)
{
    if (!puppet_ || file(kind).empty())
        return;
    next_.stop(); // a movement that is already planned would cut this one short
    if (file(kind) != fileName_)
        createObj(file(kind));
    kind_ = kind;
    puppet_->play(action(kind), loop ? Puppet::Loop::Forever : Puppet::Loop::Once);
}

void PetAnimation::goOn()
{
    if (!isLoop_) {
        if (kind_ != Standby)
            standByAnimation();
        return;
    }
    Kind next = kind_ == Standby ? Win : kind_ == Win ? Lose : Standby;
    play(file(next).empty() || action(next).empty() ? Standby : next, false);
}
