namespace Marchwyn.Services;

/// <summary>
/// A provider of accounts. Its tasks may run on any thread, and fail with an exception that holds no secret.
/// </summary>
public interface ISocialLoginService
{
    bool IsAvailable { get; }

    /// <summary>Stays set from run to run, until <see cref="Logout"/>.</summary>
    bool IsLoggedIn { get; }

    /// <summary>Whether the provider has a dialog for inviting friends.</summary>
    bool CanInvite => false;

    Task LoginAsync(IReadOnlyList<string> permissions, CancellationToken cancellation);

    void Logout();

    Task<SocialUser> LoadUserAsync();

    Task<IReadOnlyList<SocialUser>> LoadFriendsAsync(int limit);

    void ShowAppInvite(string appLink, string previewImageUrl) { }
}
