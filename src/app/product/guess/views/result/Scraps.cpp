#include "app/product/guess/views/result/Scraps.h"

#include "engine/layout/Puppet.h"

namespace guess {

void throwScraps(Node& place)
{
    auto* burst = place.add<Puppet>("guess_sd/animate/anim_baozhih/anim_baozhih.ExportJson");
    burst->setHandler([](Puppet& done, Puppet::Moment moment, const std::string&) {
        if (moment != Puppet::Moment::Started)
            done.remove();
    });
    burst->play(1);
}

} // namespace guess
