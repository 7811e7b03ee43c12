#include "app/ErrorReporter.h"

#include "app/MyApp.h"
#include "app/Platform.h"
#include "app/utils/common/ExitFlow.h"
#include "app/utils/common/ScreenLog.h"
#include "app/utils/network/Http.h"
#include "app/utils/network/HttpRpcCode.h"
#include "engine/base/Errors.h"
#include "engine/base/Log.h"

#include <memory>
#include <set>

namespace {

void report(const ErrorReport& error, std::set<std::string>& reported)
{
    const std::string text = error.message + "\n" + error.stack;
    ScreenLog::add(text);
    logLine("uncaught error: %s", text.c_str());
    if (!reported.insert(error.message).second)
        return;
    if (ViewBase* scene = AppBase::getRunningScene())
        scene->onClientErrorHandle();
    if (Platform::isDesktop())
        addSystemErrorLog(text);
    else if (app)
        Http::tell(ACT_ERROR_COLLECT_CODE, {{"msg", text}});
}

} // namespace

void installErrorReporter()
{
    auto reported = std::make_shared<std::set<std::string>>();
    setErrorReporter([reported](const ErrorReport& error) { report(error, *reported); });
}
