#pragma once
#include <span>

#include "doors/mail.h"
#include "kit/playerIcon.h"
#include "state/MailMode.h"
#include "state/mailTypes.h"

// What the screens of the mail share, among themselves and with chat and battle log.
namespace MailHelper {

using Entries = std::vector<MailEntryPtr>;

// ---- what kind of mail it is
bool isCrossFight(const Mail& mail);  // fought on a battle map
bool isAtkDoorAndBase(const Mail& mail);
bool hasUnclaimedItems(const Mail& mail);
bool isShownWhole(int category);  // its rows are the reports themselves, and never opened

enum class BattleFilter { all = 1, attack, defence };
Entries getDataByBatKind(Entries data, BattleFilter kindType);

const std::vector<Mail>& getOfflineAttackedMails();

// ---- pages. The server is asked, and waited for, only when the store runs short.
inline constexpr int mailCountPerPage = 5;

int unreadIn(int category);  // as the server counts them
void sortMails(Entries& entries, int category);
void readyOnePageData(int category, std::function<void()> callback);
// The next page after what is listed: everything unread, and read mail up to a page. The server is also asked when
// the page holds fewer unread ones than `unReadCount`.
Entries getListDataByMinId(int category, const Entries& listed = {}, int unReadCount = 0);
Entries getListDataByMaxId(int category, long long maxId, bool isNeedRequestServer);
// Appends what is not listed yet, and gives that. A conversation is listed once, whatever its newest message.
Entries mergeMailData(Entries& listed, const Entries& more);
// Messages of a conversation, newest first.
std::vector<Mail> GetChatDataByMinId(MailType mailType, long long connectId, long long minId);
std::vector<Mail> getNewestChatDataByMaxId(MailType mailType, long long connectId, long long maxId,
                                           bool isNeedRequestServer);

// ---- texts
// The begin of a text that fits one line.
std::string getTrimedTitle(std::string_view text, double fontSize, double maxWidth, std::string_view suffix = "...");
std::string getTrimedSpace(std::string_view text);                            // without its leading blanks
std::optional<std::vector<std::string>> getRecvNames(std::string_view text);  // "a; b;"; nothing for a faulty list
std::string getGatherInfoStr(const Mail& mail);
std::string timeText(long long time);  // on the device's calendar

// ---- looks. An icon takes the place of whatever was in its target.
inline constexpr int systemPicture = 1020091, plainSoldier = 20019;

void setImgGray(Node& image, bool isGray);
void loadGeneralSoldierIcon(Node& target, int dropType, int configId, std::optional<int> starLevel = {});
void loadElementIcon(Node& target, long long elementId);  // nothing for an unknown one
void loadSenderIcon(Node& target, const Mail& message);   // nothing for one without a portrait
void showSoldierAttrTips(Node& button, int soldierId, std::optional<double> attack, std::optional<double> defence,
                         std::optional<double> life);

// ---- places
// Leaves the mail window for a tile of the world map; from a battle map no way leads there.
void jumpTo(int x, int y);
// Makes a label a link to a tile. Once for a label.
void addUnderLineForLabel(Label& label, std::optional<int> x, std::optional<int> y, bool disableJump = false);
// The same with that text.
void linkToTile(Label& label, const std::string& text, int x, int y, bool disableJump = false);

int getTowerLevel();

// ---- sharing: each report at most once a minute. Mails and battle logs count as one.
void setMailSharedTime(long long mailId, long long time);
bool canMailShared(long long mailId);  // says why not
void share(const Mail& report);        // with the alliance, when it may be

}  // namespace MailHelper
