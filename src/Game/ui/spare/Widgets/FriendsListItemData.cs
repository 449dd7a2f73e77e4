namespace Marchwyn.UI;

/// <summary>One row of a list of friends.</summary>
public sealed record FriendsListItemData(string FriendName, string AvatarURL, string FriendsStatus);
