/*
 * Fills one row with a player's rank, name, tile count and picture. The hero sprite is put in
 * first, on enabling and at each Init, and a social ID is handed over only when the avatar value
 * is usable.
 */
namespace Marchwyn.UI;

/// <summary>A player's row in the scores of a tile map.</summary>
public sealed class UIHexMapScoreItem : Component
{
    public Text RankText { get; set; }
    public Text NameText { get; set; }
    public Text HexTileCountText { get; set; }
    public Image AvatarImage { get; set; }
    public Sprite HeroSprite { get; set; }
    public SocialAvatarImage SocialAvatarImage { get; set; }

    public void Init(PlayerData playerData, int rank, int score)
    {
        // Must come before the social ID is set, because it overwrites the sprite that an earlier
        // Init may have left.
        ResetAvatarImage();
        RankText.Value = $"{rank}.";
        NameText.Value = playerData.PlayerName;
        HexTileCountText.Value = $"{score}";
        SocialAvatarImage.SetIsOwnAvatar(LeagueDisplay.IsLocalPlayer(playerData.PlayerID));
        if (playerData.AvatarUrl is not ("" or "-1"))
            SocialAvatarImage.SetSocialID(playerData.AvatarUrl);
    }

    public void ResetAvatarImage() => AvatarImage.Sprite = HeroSprite;

    protected override void Enabled() => ResetAvatarImage();
}
