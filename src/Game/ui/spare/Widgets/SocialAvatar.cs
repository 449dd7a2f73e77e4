/*
 * Chooses between a loaded picture, the logged-out default and the tutorial hero. SetSocialID
 * loads by id, while Show sets a fixed sprite; both stop running routines first, so an older
 * download can't overwrite a newer choice. Login events matter only to the player's own avatar.
 */
namespace Marchwyn.UI;

/// <summary>Shows a player's profile picture on the battlefield, or the tutorial's hero during the tutorial.</summary>
public sealed class SocialAvatar : Component
{
    private const string PlaceholderId = "-1";

    private static readonly Vector3 PlaceholderScale = new(2, 2, 1);
    private static readonly Vector3 PictureScale = new(0.5f, 0.5f, 1);
    private static readonly Vector3 LoggedOutScale = new(1.8f, 1.8f, 1);

    public SpriteRenderer Picture { get; set; }
    public Sprite? SocialDefaultSprite { get; set; }
    public bool IsOwnSocialAvatar { get; set; }
    public Sprite? TutorialHeroAvatar { get; set; }
    public string SocialID { get; private set; } = PlaceholderId;

    public void SetSocialID(string id)
    {
        // The tutorial wins over any id, and the id passed in is not stored.
        if (TutorialController.Instance.IsInTutorial)
        {
            Show(TutorialHeroAvatar, PlaceholderScale);
            return;
        }
        SocialID = id;
        // The id is kept even when no picture can be loaded now.
        if (!IsRunning || !Picture.Object.IsActive)
            return;
        StopRoutines();
        var scale = id == PlaceholderId ? PlaceholderScale : PictureScale;
        StartRoutine(Helpers.LoadImage(Picture, scale, SocialLoginController.Instance.GetPictureUrl(id)));
    }

    public void HandleOnNextPlayerFoundHandler(PlayerData playerData, int heroId) => SetSocialID(playerData.AvatarUrl);

    protected override void Enabled()
    {
        SocialLoginController.OnLoggedOut += OnSocialLogout;
        SocialLoginController.OnFriendsLoaded += HandleOnFriendsLoaded;
        // The order matters: the logged-out look comes first, a logged-in player's picture
        // replaces it, and the tutorial's hero overrides both.
        OnSocialLogout();
        HandleOnFriendsLoaded();
        if (TutorialController.Instance.IsInTutorial)
            SetSocialID(PlaceholderId);
    }

    protected override void Disabled()
    {
        SocialLoginController.OnLoggedOut -= OnSocialLogout;
        SocialLoginController.OnFriendsLoaded -= HandleOnFriendsLoaded;
    }

    private void HandleOnFriendsLoaded()
    {
        // The pattern also fails when there is no controller, leaving the default sprite in place.
        if (IsOwnSocialAvatar && SocialLoginController.Instance is { IsLoggedInSocial: true, SocialId: not "" } login)
            SetSocialID(login.SocialId);
    }

    private void OnSocialLogout()
    {
        if (IsOwnSocialAvatar)
            Show(SocialDefaultSprite, LoggedOutScale);
    }

    private void Show(Sprite? sprite, Vector3 scale)
    {
        StopRoutines();
        Picture.Sprite = sprite;
        Picture.Object.LocalScale = scale;
    }
}
