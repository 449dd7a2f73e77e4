namespace Marchwyn.UI;

/// <summary>A row of the scoreboard.</summary>
public sealed class LeaderboardItemData : Component
{
    private const int LongestName = 12;

    // on the gold of the own row light texts would drown
    private static readonly Color OwnTextColor = Color.Hex("#5a2c14");

    private Color playerColor = Color.White;
    private int currentPlace = -1;

    /// <summary>The player's public id, or a bot's name.</summary>
    public string Id { get; private set; } = "";

    public new string Name { get; private set; } = "";
    public uint Score { get; private set; }
    public bool IsBotPlayer { get; private set; }
    public bool IsOwnPlayer { get; private set; }

    public Text NameText { get; set; }
    public Text ScoreText { get; set; }

    /// <summary>Without it the place stands in front of the name.</summary>
    public Text? RankText { get; set; }

    /// <summary>The medal behind the place …</summary>
    public Image? RankImage { get; set; }

    /// <summary>… for the first, the second, the third and all others.</summary>
    public List<Sprite> RankSprites { get; set; } = [];

    /// <summary>Lies behind the player's own row.</summary>
    public SceneObject? OwnMark { get; set; }

    public void SetLeaderboardItemData(RoomPlayer player, PlayerScore score, Color color, string avatarURL)
    {
        IsOwnPlayer = player.UserId == Multiplayer.Client.LocalPlayer.UserId;
        IsBotPlayer = player.UserId.Length == 0;
        Id = IsBotPlayer ? player.Nickname : player.UserId;
        playerColor = Brighten(color);
        OwnMark?.SetActive(IsOwnPlayer);
        SetLeaderboardItemData(player.Nickname, score);
    }

    public void SetLeaderboardItemData(string nickName, PlayerScore score)
    {
        Name = GuiHelpers.TrimPlayerName(nickName, LongestName);
        Score = score.Score;
        currentPlace = LeaderboardController.Instance.CalcCurrentPlayerRank(Id, IsBotPlayer);
        ScoreText.Value = $"{Score}";
        UpdateNameText(nickName);
    }

    public void SetPlace(int i)
    {
        currentPlace = i;
        UpdateNameText(Name);
    }

    public void UpdateNameText(string nickName)
    {
        string place = currentPlace == -1 ? "-." : $"{currentPlace}.";
        if (RankText is null)
            NameText.Value = $"{place} {nickName}";
        else
            (RankText.Value, NameText.Value) = (place, nickName);
        if (RankImage is not null && RankSprites.Count > 0)
            RankImage.Sprite = RankSprites[Math.Clamp(currentPlace, 1, RankSprites.Count) - 1];
        NameText.Color = ScoreText.Color =
            IsOwnPlayer && OwnMark is not null ? OwnTextColor : ArmyColors.OnUnits(playerColor);
    }

    private static Color Brighten(Color color)
    {
        float most = Math.Max(color.R, Math.Max(color.G, color.B));
        return most > 0
            ? new Color(color.R / most, color.G / most, color.B / most, color.A)
            : Color.White.WithAlpha(color.A);
    }
}
