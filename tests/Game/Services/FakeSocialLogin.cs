/*
 * Leaves each login open until the test calls Accept or Refuse, while users and friends are
 * returned at once from its properties.
 */
namespace Marchwyn.Tests.Game.Services;

using Marchwyn.Services;

/// <summary>A login provider whose answers the test gives.</summary>
internal sealed class FakeSocialLogin : ISocialLoginService
{
    private TaskCompletionSource login = new();

    public bool IsAvailable => true;
    public bool IsLoggedIn { get; set; }
    public bool CanInvite { get; init; }
    public List<string> Invitations { get; } = [];
    public int Attempts { get; private set; }
    /// <summary>
    /// Kept for the test to inspect; cancelling it does not end the open login by itself.
    /// </summary>
    public CancellationToken Cancellation { get; private set; }
    public SocialUser User { get; set; } = new("4711", "Astrid Berg", "Astrid", "https://127.0.0.1:1/portrait");
    public List<SocialUser> Friends { get; } = [];

    /// <summary>
    /// Each attempt gets a new completion source, so an answer goes to the latest attempt, and a
    /// second answer to the same attempt throws.
    /// </summary>
    public Task LoginAsync(IReadOnlyList<string> permissions, CancellationToken cancellation)
    {
        (Attempts, Cancellation, login) = (Attempts + 1, cancellation, new TaskCompletionSource());
        return login.Task;
    }

    public void Accept()
    {
        // Set before the task completes, because code waiting for the login may run inside
        // SetResult and read it.
        IsLoggedIn = true;
        login.SetResult();
    }

    public void Refuse() => login.SetException(new InvalidOperationException("access_denied"));

    public void Logout() => IsLoggedIn = false;

    public void ShowAppInvite(string appLink, string previewImageUrl) =>
        Invitations.Add($"{appLink} {previewImageUrl}");

    public Task<SocialUser> LoadUserAsync() => Task.FromResult(User);

    public Task<IReadOnlyList<SocialUser>> LoadFriendsAsync(int limit) =>
        Task.FromResult<IReadOnlyList<SocialUser>>(Friends);
}
