#include "engine/layout/LayoutFile.h"
#include "engine/layout/Puppet.h"
#include "looks/Look.h"

LOOK(widgets, "widgets")
{
    Node* view = scene.add(LayoutFile::load("layout/test/Widgets"));
    auto* pet = view->find("pet")->add<Puppet>("animate/test/Pet");
    pet->setAnchor({0.5f, 0});
    pet->play("win", Puppet::Loop::Forever);
}

LOOK(league, "test/league")
{
    scene.add(LayoutFile::load("layout/test/League"));
}
