namespace Marchwyn.UI;

/// <summary>Shows emojis around the screen's centre, each in a column and a row that no other one uses.</summary>
public sealed class UIShowEmojis : Component
{
    private const float Scale = 1.3f;
    private const float ShownSeconds = 2;
    private const float HideSeconds = 1;

    /// <summary>The cells are so far apart that eight bubbles fit.</summary>
    private const float Spread = 2;
    private const int Candidates = 20;

    /// <summary>A bubble further left would cover who has beaten the player.</summary>
    private const float KilledByEdge = -250;

    /// <summary>The name under a lower bubble would cover the button that leads back to the battle.</summary>
    private const float RespawnButtonEdge = -92;

    /// <summary>With the sender's name.</summary>
    private static readonly Vector2 BubbleSize = new(190, 210);
    private static readonly Vector2 OwnPosition = new(0, -80);

    private readonly List<Area> areaDictX = CreateAreas([
        (-350, -265),
        (-250, -165),
        (-150, -65),
        (-50, -10),
        (10, 50),
        (65, 150),
        (165, 250),
        (265, 350),
    ]);
    private readonly List<Area> areaDictY = CreateAreas([
        (-100, -80),
        (-80, -60),
        (-60, -40),
        (-40, -20),
        (20, 40),
        (40, 60),
        (60, 80),
        (80, 100),
    ]);

    public Template EmojiReactionIndicatorTemplate { get; set; }

    /// <summary>Another player's emoji is dropped while all cells are taken.</summary>
    public void ShowEmoji(RoomPlayer player, int emojiId, string playerName, bool isPlayerGroup)
    {
        var position = OwnPosition;
        Area[] cells = [];
        if (!isPlayerGroup || player.Actor != Multiplayer.Client.LocalPlayer.Actor)
        {
            if (PickPlace() is not var (column, row, place))
                return;
            column.AlreadyInUse = row.AlreadyInUse = true;
            (cells, position) = ([column, row], place);
        }
        var indicator = SwarmIndicator.Create<EmojiReactionSwarmIndicator>(EmojiReactionIndicatorTemplate, Object);
        indicator.SetScreenPosition(position, instant: true);
        indicator.Object.LocalScale = new Vector3(Scale);
        indicator.SetSender(player, playerName, isPlayerGroup);
        indicator.SetEmoji(emojiId, true);
        StartRoutine(HideEmoji(indicator, cells));
    }

    protected override void Enabled()
    {
        SwarmGroupController.OnEmojiRequested += HandleOnEmojiRequested;
        NetworkController.OnSendEmoji += HandleOnSendEmoji;
    }

    protected override void Disabled()
    {
        SwarmGroupController.OnEmojiRequested -= HandleOnEmojiRequested;
        NetworkController.OnSendEmoji -= HandleOnSendEmoji;
        StopRoutines();
        foreach (var emoji in Object.Children.ToArray())
            emoji.Destroy();
        Free([.. areaDictX, .. areaDictY]);
    }

    private static List<Area> CreateAreas((int From, int To)[] ranges) =>
        [.. ranges.Select(static (range, index) => new Area(index, [range.From, range.To], false))];

    /// <summary>
    /// Of some random places in free cells, the one with the most room around it; one on the killed-by panel or its
    /// button only if there is no other.
    /// </summary>
    private (Area Column, Area Row, Vector2 Position)? PickPlace()
    {
        (Area, Area, Vector2)? best = null;
        float mostRoom = -1;
        bool isBeaten = GUIController.Instance.PanelKilledBy.IsActive;
        for (int i = 0; i < Candidates; i++)
        {
            if (PickFree(areaDictX) is not { } column || PickFree(areaDictY) is not { } row)
                return null;
            var position = new Vector2(PickCoordinate(column), PickCoordinate(row)) * Spread;
            float room = Object
                .Children.Select(other => ((other.LocalPosition.AsVector2() - position) / BubbleSize).Length())
                .DefaultIfEmpty(float.MaxValue)
                .Min();
            if (isBeaten && (position.X < KilledByEdge || position.Y < RespawnButtonEdge))
                room = 0;
            if (room > mostRoom)
                (best, mostRoom) = ((column, row, position), room);
        }
        return best;
    }

    private static Area? PickFree(List<Area> areas)
    {
        var free = areas.FindAll(static area => !area.AlreadyInUse);
        return free.Count == 0 ? null : free[RandomNumbers.Shared.Range(0, free.Count)];
    }

    private static int PickCoordinate(Area area) => RandomNumbers.Shared.Range(area.Coords[0], area.Coords[1]);

    private static void Free(Area[] cells)
    {
        foreach (var cell in cells)
            cell.AlreadyInUse = false;
    }

    private static IEnumerator<Wait> HideEmoji(EmojiReactionSwarmIndicator indicator, Area[] cells)
    {
        yield return Wait.Seconds(ShownSeconds);
        indicator.Hide();
        yield return Wait.Seconds(HideSeconds);
        indicator.Object.Destroy();
        Free(cells);
    }

    private void HandleOnEmojiRequested(
        int actorId,
        int emojiId,
        int swarmGroupID,
        string playerName,
        bool isPlayerGroup
    )
    {
        if (Multiplayer.Client.Room.Find(actorId) is { } player)
            ShowEmoji(player, emojiId, playerName, isPlayerGroup);
    }

    private void HandleOnSendEmoji(RoomPlayer player, int emojiId) => ShowEmoji(player, emojiId, player.Nickname, true);
}
