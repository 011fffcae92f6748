#pragma once

// The management of the alliance.
namespace AllianceManageLayer {
enum Page { declaration = 1, notice, recruit, name, shortName, flag, rankNames, ranking, dissolve, leave, camp };
void open(Page page = ranking);
}  // namespace AllianceManageLayer
