// Unused: accounts and their copies are kept by game/persistence/cloud.
#pragma once
#include "engine/core/Fields.h"

/// Where the older game server is, and the paths below its address.
class QzServerConstants : public engine::Asset {
    FIELDS(QzServerConstants, engine::Record, constantsName, appName, urlBase, leadVersion, fbInvitePagesToFetch,
           maxEntriesPerLead, nonceUrlPath, timeUrlPath, leadUrlPath, updateUrlPath, getIdUrlPath, getPrizesUrlPath,
           ackPrizesUrlPath, getActiveCompetitionUrlPath, getCloudSyncUrlPath, updateCloudSyncUrlPath, FBLoginUrlPath,
           FBInvitableFriendsPath, PlayerProfilePath, FBPlayingFriendsPath, PlayerGetMessagesPath, MarkMessageReadPath,
           getFriendProfilesPath, getSegmentedLeaderboards, exchangeCurrencyPath, getOnlineEventsPath,
           getOnlineEventsLeaderboardsPath, updateOnlineEventsPath, likeReplayPath, getPositionPath,
           getPlayerPositionList, uploadLeadDataPath, getAppMessagesPath, getEventMessagesPath, updateAppMessagesPath,
           createUserChallengePath, getUserChallengePath, getChallengesForPlayerPath, userChallengeReportScorePath,
           likeUserChallengesPath, rateUserChallengesPath, getSingleChallengePath,
           userChallengeIncrementDownloadCountPath, createChallengeReportPath)

    /// None when the settings are missing.
    static engine::Ref<QzServerConstants> instance();

    std::string constantsName, appName, urlBase;
    int leadVersion = 0;
    /// From WRENCHVALE_SERVER_KEY and WRENCHVALE_SERVER_SECRET in the environment; no file holds them and no log may.
    /// Whatever a client knows is no secret, so no server should trust them.
    std::string serverKey, serverSecret;
    int fbInvitePagesToFetch = 2;
    int maxEntriesPerLead = 5;

    std::string nonceUrlPath = "client/nonce";
    std::string timeUrlPath = "client/time";
    std::string leadUrlPath = "comp/lead";
    std::string updateUrlPath = "comp/update";
    std::string getIdUrlPath = "users/getId";
    std::string getPrizesUrlPath = "comp/getPrizes";
    std::string ackPrizesUrlPath = "comp/ackPrizes";
    std::string getActiveCompetitionUrlPath = "comp/active";
    std::string getCloudSyncUrlPath = "cs/get";
    std::string updateCloudSyncUrlPath = "cs/update";
    std::string FBLoginUrlPath = "login/fb";
    std::string FBInvitableFriendsPath = "facebook/getInvitableFriends";
    std::string PlayerProfilePath = "facebook/getPlayerProfile";
    std::string FBPlayingFriendsPath = "facebook/getPlayingFriends";
    std::string PlayerGetMessagesPath = "messages/getMessages";
    std::string MarkMessageReadPath = "messages/markAsRead";
    std::string getFriendProfilesPath = "cs/getProfiles";
    std::string getSegmentedLeaderboards = "comp/segmentedLead";
    std::string exchangeCurrencyPath = "ia/exchange";
    std::string getOnlineEventsPath = "getonlineevents";
    std::string getOnlineEventsLeaderboardsPath = "geteventslead";
    std::string updateOnlineEventsPath = "updatechallengescore";
    std::string likeReplayPath = "likereplay";
    std::string getPositionPath = "getposition";
    std::string getPlayerPositionList = "comp/getPositions";
    std::string uploadLeadDataPath = "savedata";
    std::string getAppMessagesPath = "getMessage";
    std::string getEventMessagesPath = "messageforevent";
    std::string updateAppMessagesPath = "updateMessage";
    std::string createUserChallengePath = "createuserchallenge";
    std::string getUserChallengePath = "getuserchallenge";
    std::string getChallengesForPlayerPath = "getchallengesforplayer";
    std::string userChallengeReportScorePath = "uploadleaderboard";
    std::string likeUserChallengesPath = "setlikelevel";
    std::string rateUserChallengesPath = "setratinglevel";
    std::string getSingleChallengePath = "getchallengefromid";
    std::string userChallengeIncrementDownloadCountPath = "incDownloadCount";
    std::string createChallengeReportPath = "createchallengereport";
};
