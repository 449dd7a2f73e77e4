/*
 * Tells what a request asks for, and so which handler gets its reply. Cached entries store the
 * member's name: renaming one makes its saved entries unreadable, while renumbering does not.
 */
namespace Marchwyn.Profile;

/// <summary>The kind of a backend request. Stored with cached replies.</summary>
public enum RequestType
{
    UserRegister = 0,
    UserLogin = 1,
    UserUpdate = 2,
    UserFind = 3,
    UserFindUsername = 4,
    UserMessage = 5,
    DeviceUpdate = 11,
    FriendAdd = 21,
    FriendAccept = 22,
    FriendDelete = 23,
    FriendList = 24,
    LeagueScore = 33,
    LoadLeagueData = 35,
    PushSent = 50,
    InvitePushSent = 51,
    SocialPushSent = 52,
    Transaction = 60,
    FinishedOffers = 61,
    ShareInvite = 70,
    BalancingValues = 80,
    EnterCompetition = 90,
}
