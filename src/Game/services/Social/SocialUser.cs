namespace Marchwyn.Services;

/// <summary>An account at the login provider.</summary>
/// <param name="PictureUrl">The address of a square picture; empty if there is none.</param>
public sealed record SocialUser(string Id, string Name, string FirstName, string PictureUrl);
