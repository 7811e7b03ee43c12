#include "app/utils/config/ContentTable.h"

#include "engine/base/Log.h"

namespace {

std::vector<const ContentTableBase*>& tables()
{
    static std::vector<const ContentTableBase*> tables;
    return tables;
}

} // namespace

const std::vector<const ContentTableBase*>& ContentTableBase::all()
{
    return tables();
}

ContentTableBase::ContentTableBase(const char* game, const char* name) : game_(game), name_(name)
{
    tables().push_back(this);
}

void ContentTableBase::log(const ContentReport& report)
{
    for (const std::string& problem : report.problems)
        logLine("%s", problem.c_str());
}
