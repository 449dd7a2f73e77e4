/*
 * Loads a profile picture into an image, for an id passed to SetSocialID or, with
 * IsOwnSocialAvatar set, for the logged-in player. Enabling subscribes to the login events and
 * then runs the friends-loaded handler by hand, so a login that finished earlier still counts.
 * Logging out puts back the sprite that the image held at creation.
 */
namespace Marchwyn.UI;

/// <summary>Shows a player's profile picture in an image.</summary>
public sealed class SocialAvatarImage : Component
{
    private Sprite? loggedOutPicture;

    public Image SocialAvatar { get; set; }
    public bool IsOwnSocialAvatar { get; set; }
    public string SocialID { get; private set; } = "";

    public void SetIsOwnAvatar(bool isOwn) => IsOwnSocialAvatar = isOwn;

    public void SetSocialID(string id)
    {
        SocialID = id;
        // Until the component runs, the id is only remembered and no download starts.
        if (!IsRunning)
            return;
        // a slow download must not replace a later picture
        StopRoutines();
        StartRoutine(Helpers.LoadImage(SocialAvatar, SocialLoginController.Instance.GetPictureUrl(id)));
    }

    protected override void Created() => loggedOutPicture = SocialAvatar.Sprite;

    protected override void Enabled()
    {
        SocialLoginController.OnFriendsLoaded += HandleOnFriendsLoaded;
        SocialLoginController.OnLoggedOut += HandleOnLoggedOut;
        HandleOnFriendsLoaded();
    }

    protected override void Disabled()
    {
        SocialLoginController.OnFriendsLoaded -= HandleOnFriendsLoaded;
        SocialLoginController.OnLoggedOut -= HandleOnLoggedOut;
    }

    private void HandleOnFriendsLoaded()
    {
        if (IsOwnSocialAvatar && SocialLoginController.Instance is { IsLoggedInSocial: true, SocialId: not "" } login)
            SetSocialID(login.SocialId);
    }

    private void HandleOnLoggedOut()
    {
        if (!IsOwnSocialAvatar)
            return;
        // A download still under way would otherwise cover the restored picture.
        StopRoutines();
        SocialAvatar.Sprite = loggedOutPicture;
    }
}
