#pragma once
#include <span>

#include "doors/mail.h"
#include "kit/playerIcon.h"
#include "state/MailMode.h"
#include "state/mailTypes.h"

// Functions that the windows of the mail share with each other, with the chat and with the battle log.
namespace MailHelper {

using Entries = std::vector<MailEntryPtr>;

// ---- what kind of mail it is
bool isCrossFight(const Mail& mail);  // whether the battle was on a battle map
bool isAtkDoorAndBase(const Mail& mail);
bool hasUnclaimedItems(const Mail& mail);
bool isShownWhole(int category);  // whether each row shows a complete report and can't be opened

enum class BattleFilter { all = 1, attack, defence };
Entries getDataByBatKind(Entries data, BattleFilter kindType);

const std::vector<Mail>& getOfflineAttackedMails();

// ---- pages. The server is asked, and waited for, only when the store runs short.
inline constexpr int mailCountPerPage = 5;

int unreadIn(int category);  // number according to the server
void sortMails(Entries& entries, int category);
void readyOnePageData(int category, std::function<void()> callback);
// Prepares the next page after the listed mails: all unread mails, and read ones until the page is full. The server is
// also asked when the page holds fewer unread mails than `unReadCount`.
Entries getListDataByMinId(int category, const Entries& listed = {}, int unReadCount = 0);
Entries getListDataByMaxId(int category, long long maxId, bool isNeedRequestServer);
// Appends and returns the mails that aren't listed yet. A conversation is listed only once.
Entries mergeMailData(Entries& listed, const Entries& more);
// Messages of a conversation, newest first.
std::vector<Mail> GetChatDataByMinId(MailType mailType, long long connectId, long long minId);
std::vector<Mail> getNewestChatDataByMaxId(MailType mailType, long long connectId, long long maxId,
                                           bool isNeedRequestServer);

// ---- texts
// Beginning of a text that fits one line.
std::string getTrimedTitle(std::string_view text, double fontSize, double maxWidth, std::string_view suffix = "...");
std::string getTrimedSpace(std::string_view text);                            // removes leading blanks
std::optional<std::vector<std::string>> getRecvNames(std::string_view text);  // "a; b;"; nothing for a faulty list
std::string getGatherInfoStr(const Mail& mail);
std::string timeText(long long time);  // in the calendar of the device

// ---- icons; each replaces the former icon of its target
inline constexpr int systemPicture = 1020091, plainSoldier = 20019;

void setImgGray(Node& image, bool isGray);
void loadGeneralSoldierIcon(Node& target, int dropType, int configId, std::optional<int> starLevel = {});
void loadElementIcon(Node& target, long long elementId);  // does nothing for an unknown element
void loadSenderIcon(Node& target, const Mail& message);   // does nothing for a message without a portrait
void showSoldierAttrTips(Node& button, int soldierId, std::optional<double> attack, std::optional<double> defence,
                         std::optional<double> life);

// ---- places
// Closes the mail window and shows a tile of the world map. On a battle map this isn't possible.
void jumpTo(int x, int y);
// Makes a label a link to a tile. Call it once for a label.
void addUnderLineForLabel(Label& label, std::optional<int> x, std::optional<int> y, bool disableJump = false);
// Does the same and sets the text.
void linkToTile(Label& label, const std::string& text, int x, int y, bool disableJump = false);

int getTowerLevel();

// ---- sharing. Each mail and each battle log can be shared once a minute.
void setMailSharedTime(long long mailId, long long time);
bool canMailShared(long long mailId);  // tells the player why not
void share(const Mail& report);        // shares a report with the alliance, if that is allowed

}  // namespace MailHelper
