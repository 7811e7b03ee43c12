#include "app/ErrorReporter.h"

#include "app/Platform.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/KW.h"
#include "engine/base/Log.h"
#include "packages/mvc/AppBase.h"

#include <memory>
#include <set>

namespace {

std::function<void(const std::string&)> post_;

void report(const ErrorReport& error, std::set<std::string>& reported)
{
    const std::string text = error.message + "\n" + error.stack;
    KW::setLog(text);
    logLine("uncaught error: %s", text.c_str());
    if (!reported.insert(error.message).second)
        return;
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->onClientErrorHandle();
    if (Platform::name() == "windows")
        addSystemErrorLog(text);
    else if (post_)
        post_(text);
}

} // namespace

void installErrorReporter()
{
    auto reported = std::make_shared<std::set<std::string>>();
    setErrorReporter([reported](const ErrorReport& error) { report(error, *reported); });
}

void setErrorPost(std::function<void(const std::string& text)> post)
{
    post_ = std::move(post);
}
