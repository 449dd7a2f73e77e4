/*
 * Holds one player's identity, score and rank and writes them into the texts of the row. The long
 * SetLeaderboardItemData ties the row to a player and is needed first; the short one then updates
 * name and score. SetPlace and SetColor change one value later, and all paths end in
 * UpdateNameText, which draws rank, name, medal and colours.
 */
namespace Marchwyn.UI;

/// <summary>A row of the scoreboard.</summary>
public sealed class LeaderboardItemData : Component
{
    private const int MaxNameLength = 12;

    // light text is unreadable on the local player's gold row
    private static readonly Color OwnTextColor = Color.Hex("#5a2c14");

    /// <summary>
    /// Stored after Brighten, so SetColor must brighten a new colour before comparing the two.
    /// </summary>
    private Color playerColor = Color.White;
    /// <summary>
    /// -1 means that no rank is known yet and is written as "-.".
    /// </summary>
    private int currentPlace = -1;

    public RoomPlayer Player { get; private set; }

    /// <summary>The player's public id, or a bot's name.</summary>
    public string Id { get; private set; } = "";

    public new string Name { get; private set; } = "";
    public uint Score { get; private set; }
    public bool IsBotPlayer { get; private set; }
    public bool IsOwnPlayer { get; private set; }

    public Text NameText { get; set; }
    public Text ScoreText { get; set; }

    /// <summary>Optional; without it the rank is written before the name.</summary>
    public Text? RankText { get; set; }

    /// <summary>The medal behind the rank.</summary>
    public Image? RankImage { get; set; }

    /// <summary>The medals for ranks 1, 2, 3 and all others.</summary>
    public List<Sprite> RankSprites { get; set; } = [];

    /// <summary>The highlight behind the local player's row.</summary>
    public SceneObject? OwnMark { get; set; }

    public void SetLeaderboardItemData(RoomPlayer player, PlayerScore score, Color color, string avatarURL)
    {
        Player = player;
        IsOwnPlayer = player.UserId == Multiplayer.Client.LocalPlayer.UserId;
        // A bot has an empty user id, so its nickname has to identify it.
        IsBotPlayer = player.UserId.Length == 0;
        Id = IsBotPlayer ? player.Nickname : player.UserId;
        playerColor = Brighten(color);
        OwnMark?.SetActive(IsOwnPlayer);
        // Runs last, because it looks up the rank by Id and IsBotPlayer and colours the text by
        // IsOwnPlayer and playerColor.
        SetLeaderboardItemData(player.Nickname, score);
    }

    public void SetLeaderboardItemData(string nickName, PlayerScore score)
    {
        Name = GuiHelpers.TrimPlayerName(nickName, MaxNameLength);
        Score = score.Score;
        currentPlace = LeaderboardController.Instance.CalcCurrentPlayerRank(Id, IsBotPlayer);
        ScoreText.Value = $"{Score}";
        UpdateNameText(nickName);
    }

    public void SetColor(Color color)
    {
        if (Brighten(color) == playerColor)
            return;
        playerColor = Brighten(color);
        UpdateNameText(Name);
    }

    public void SetPlace(int i)
    {
        currentPlace = i;
        UpdateNameText(Name);
    }

    public void UpdateNameText(string nickName)
    {
        string rankText = currentPlace == -1 ? "-." : $"{currentPlace}.";
        if (RankText is null)
            NameText.Value = $"{rankText} {nickName}";
        else
            (RankText.Value, NameText.Value) = (rankText, nickName);
        // Places beyond the list share the last medal: with four sprites, place 2 takes index 1,
        // and place 7 is clamped to 4 and takes index 3.
        if (RankImage is not null && RankSprites.Count > 0)
            RankImage.Sprite = RankSprites[Math.Clamp(currentPlace, 1, RankSprites.Count) - 1];
        // The dark colour is used only where the highlight exists; otherwise the own row is
        // coloured like the rest.
        NameText.Color = ScoreText.Color =
            IsOwnPlayer && OwnMark is not null ? OwnTextColor : ArmyColors.OnUnits(playerColor);
    }

    /// <summary>
    /// Scales the colour until its strongest channel is 1, which keeps the hue: (0.2, 0.4, 0.1)
    /// becomes (0.5, 1, 0.25). Black would divide by zero and becomes white; alpha is kept.
    /// </summary>
    private static Color Brighten(Color color)
    {
        float max = Math.Max(color.R, Math.Max(color.G, color.B));
        return max > 0
            ? new Color(color.R / max, color.G / max, color.B / max, color.A)
            : Color.White.WithAlpha(color.A);
    }
}
