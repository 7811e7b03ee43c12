#include "app/utils/network/Http.h"
#include "app/utils/views/LoginReply.h"
#include "tests/support/AppTest.h"
#include "tests/support/Fuzz.h"
#include "tests/support/Nonsense.h"

namespace {

/// A login's reply, with many of the fields that the client reads.
const char* const kReply = R"({"serverTtime":1700000000,"status":0,"responseData":{"code":401,"msg":"",
"sessionId":"s","account":{"aid":42,"gold":500,"diamonds":"7","username":"ليلى","icon":"a.png","sex":1},
"player":{"playerId":7001,"lv":3,"exp":250,"gift_awards":[["diamonds",5]],"pveList":[1,2],"petList":[5001],
"pveInfo":[{"pveId":1,"currentId":3,"realmList":[1,2]}],"items":[{"itemId":1001,"itemNum":2}],"currectPve":{"endTime":9},
"dailyl_gift":"[{\"day\":1}]","language":"ar","player_friends":[1,2],"guide":3,"stage_list":[70],"zsj_gift":0},
"hall":[{"game_id":2,"hid":1,"ante_config":"{\"1\":100}"}],"hallPlayerNum":{"25":3},
"matchInfo":{"hid":30,"begin_time":5,"gameServer":{"url":"h","port":1,"game_id":3}},
"room":{"game_id":2,"hid":1,"room_id":5},"gameServer":{"url":"h","port":1},
"teamInfo":{"gameServer":{},"teamId":1,"team_players":[]}}})";

class ReplyFuzzTest : public AppTest {};

TEST_F(ReplyFuzzTest, NoReplyBreaksTheClient)
{
    const json sound = json::parse(kReply);
    const std::string packed = Deflate::pack(kReply);
    Fuzz fuzz;
    size_t understood = 0;
    const auto damage = [&] {
        switch (fuzz.below(3)) {
        case 0: return fuzz.damaged(packed);
        case 1: return Deflate::pack(fuzz.damaged(kReply));
        default: {
            json other = sound;
            talkNonsense(other, [&](size_t end) { return fuzz.below(end); });
            return Deflate::pack(other.dump());
        }
        }
    };
    fuzz.run(damage, [&](const std::string& body) {
        const std::optional<json> reply = Http::decode(body);
        if (!reply)
            return;
        ++understood;
        const json& result = fieldOf(*reply, "responseData");
        UserData account(1, 2, "s");
        account.updateInfo(fieldOf(result, "account"), fieldOf(result, "player"));
        account.setHallData(fieldOf(result, "hall"));
        account.updateParts(result);
        LoginReply login(result, {int(body.size() % 8)});
        login.succeeded();
        login.route();
    });
    EXPECT_GT(understood, 0u);
}

} // namespace
