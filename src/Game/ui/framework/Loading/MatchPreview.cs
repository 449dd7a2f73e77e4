namespace Marchwyn.UI;

/// <summary>
/// What a match's loading screen shows: the next island, and the hero and cards that the player takes there.
/// </summary>
public sealed class MatchPreview : Component
{
    /// <summary>Hidden meanwhile.</summary>
    public SceneObject GameLogo { get; set; }
    public Image Island { get; set; }
    public Image Foam { get; set; }
    public Text IslandName { get; set; }

    /// <summary>The hero's portrait, in a frame that goes with it.</summary>
    public Image Portrait { get; set; }
    public List<UISkillCard> Cards { get; set; } = [];

    protected override void Enabled()
    {
        GameLogo.SetActive(false);
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized += ShowIsland;
        ShowIsland();
        var hero = HeroDisplay.CurrentHero.Id;
        Portrait.Object.Parent?.SetActive(hero != Hero.HeroIds.None);
        if (hero != Hero.HeroIds.None)
            Portrait.Sprite = AtlasManager.FindMenuSprite($"{hero}");
        var equipped = SkillCardController.Instance.GetCurrentSelectedSkillCards();
        for (int i = 0; i < Cards.Count; i++)
        {
            var card = equipped.ElementAtOrDefault(i);
            Cards[i].Object.SetActive(card is { SkillType: not ActiveSkillType.None });
            if (card is not null)
                Cards[i].InitSkillCard(card);
        }
    }

    protected override void Disabled()
    {
        LogoAnimationCanvas.OnMatchCountdownTimerInitialized -= ShowIsland;
        GameLogo.SetActive(true);
    }

    /// <summary>The player's own island, unless a friend's match is on another one.</summary>
    private static int GetStage()
    {
        int own = LeagueDataController.Instance.GetClampedPlayerStage();
        if (!NetworkController.IsInFriendsRoom)
            return own;
        int stage = Multiplayer.Client.Room.Properties.Get(NetworkController.StageKey, own);
        // who came before the host has chosen the island
        return Arenas.FindStage(Multiplayer.Client.Level, stage) ?? Math.Clamp(stage, 0, LeagueDataController.MaxStage);
    }

    private void ShowIsland()
    {
        int stage = GetStage();
        Island.Sprite = LeagueDisplay.FindIsland(stage);
        // the village has a beach instead
        Foam.Object.SetActive(stage > 0);
        if (stage > 0)
            Foam.Sprite = World.Current.Sprites.Find($"UI/Island_{stage}-foam");
        IslandName.Value = LeagueDisplay.GetIslandName(stage);
    }
}
