/*
 * Turns a request type and its payload into one line of debug text. Write asks Describe for the
 * text and logs it, or stays silent when Describe returns null.
 */
namespace Marchwyn.Profile;

/// <summary>Writes into the debug log what the game does with a reply.</summary>
internal static class ServerResponseLog
{
    /// <param name="data">The payload; null if the backend refused.</param>
    public static void Write(RequestType type, JSONObject? data)
    {
        // Verbose is tested first, so without it no payload is turned into text.
        if (DebugController.Verbose && Describe(type, data) is { } text)
            DebugController.Log("ServerCommunicationController | Response: " + text);
    }

    /// <summary>
    /// A guarded type with a null payload falls through to the last arm, so a refused UserFind logs
    /// nothing. The types without a guard are described even then; for FriendList the null adds no
    /// text, which leaves "handle received friend list".
    /// </summary>
    private static string? Describe(RequestType type, JSONObject? data) =>
        type switch
        {
            RequestType.UserRegister => "handle user register",
            RequestType.UserLogin => "handle user login",
            RequestType.UserUpdate => "handle user updated",
            RequestType.UserFind when data is not null => "handle find user:" + data,
            RequestType.UserMessage => "user message",
            RequestType.DeviceUpdate => "handle device update",
            RequestType.FriendAdd => "handle add friend",
            RequestType.FriendAccept => "handle accept friend" + data,
            RequestType.FriendDelete => "handle delete friend",
            RequestType.FriendList => "handle received friend list" + data,
            RequestType.LoadLeagueData when data is not null => "LoadLeagueData successfully send: " + data,
            RequestType.InvitePushSent or RequestType.SocialPushSent when data is not null => "Invite Push Sent",
            RequestType.Transaction when data is not null => "Transaction saved!",
            RequestType.FinishedOffers => "handle finished offers",
            RequestType.ShareInvite => "User accept ShareInvite",
            RequestType.BalancingValues when data is not null => "received new balancing file",
            _ => null,
        };
}
