/*
 * Shows a panel over the change to the hero screen and starts the summons on the stage.
 * ShowCutscene picks the picture and the sound cue, then hands the panel to the StartCutcene
 * routine, which checks time and input once a frame. The panel closes in the same way after a tap
 * and after the full time, but only a tap raises OnCutsceneAborted.
 */
namespace Marchwyn.UI;

/// <summary>Plays the cut scene that precedes the hero screen, until its time is up or the player taps.</summary>
public sealed class CutsceneController : Component
{
    /// <summary>
    /// A press is ignored until this much time has passed: one after 0.1 seconds does nothing, one
    /// after 0.3 ends the scene.
    /// </summary>
    private const float EarliestExitSeconds = 0.25f;

    public delegate void OnCutsceneAbortedHandler(GameScreen gameScreen);

    [PublicAPI]
    public static event OnCutsceneAbortedHandler? OnCutsceneAborted;

    public static CutsceneController Instance { get; private set; }

    public SceneObject? PanelCutceneHero { get; set; }

    /// <summary>The backdrop, and its pictures for the first four heroes.</summary>
    public Image UpgradeHeroPlaneImage { get; set; }
    public Sprite UpgradeHeroTexture1 { get; set; }
    public Sprite UpgradeHeroTexture2 { get; set; }
    public Sprite UpgradeHeroTexture3 { get; set; }
    public Sprite UpgradeHeroTexture4 { get; set; }

    public HeroStage Stage { get; set; }
    public CutSceneSound Sound { get; set; }
    public float CutsceneDuration { get; set; } = 5;

    public void ShowCutscene(GameScreen screen)
    {
        if (screen != GameScreen.Hero)
            return;
        // The numbers of the textures don't follow the order of the cases: Mjoelnar has the third
        // and Bjoern the second. Any other hero keeps the picture that is already set.
        UpgradeHeroPlaneImage.Sprite = HeroDisplay.CurrentHero.Id switch
        {
            Hero.HeroIds.Vikings_Nurgrim => UpgradeHeroTexture1,
            Hero.HeroIds.Vikings_Mjoelnar => UpgradeHeroTexture3,
            Hero.HeroIds.Vikings_Bjoern => UpgradeHeroTexture2,
            Hero.HeroIds.Vikings_Voodoo => UpgradeHeroTexture4,
            _ => UpgradeHeroPlaneImage.Sprite,
        };
        if (PanelCutceneHero is null)
            return;
        // InitialHero replaces a missing hero with Nurgrim, so there is a cue even when the switch
        // above found no current hero.
        ChooseCue(HeroDisplay.InitialHero);
        StartRoutine(StartCutcene(PanelCutceneHero, screen));
        Stage.PlaySummons();
    }

    public IEnumerator<Wait> StartCutcene(SceneObject cutscenePanel, GameScreen screen)
    {
        cutscenePanel.SetActive(true);
        float start = Time.Now;
        while (Time.Now - start < CutsceneDuration)
        {
            if (World.Current.Input.WasPressed && Time.Now - start > EarliestExitSeconds)
            {
                // The handlers run while the panel is still active; it is hidden after the loop.
                SafeCall.Raise(this, OnCutsceneAborted, handler => handler(screen));
                break;
            }
            yield return Wait.NextFrame;
        }
        cutscenePanel.SetActive(false);
    }

    protected override void Created() => Instance = this;

    /// <summary>
    /// Every flag is assigned on each call, which also clears the one left from the hero before. At
    /// most one is true afterwards.
    /// </summary>
    private void ChooseCue(Hero.HeroIds hero)
    {
        Sound.IsNugrimScene = hero == Hero.HeroIds.Vikings_Nurgrim;
        Sound.IsMjolnarScene = hero == Hero.HeroIds.Vikings_Mjoelnar;
        Sound.IsBjornScene = hero == Hero.HeroIds.Vikings_Bjoern;
        Sound.IsVoodooScene = hero == Hero.HeroIds.Vikings_Voodoo;
        Sound.IsTeleporterScene = hero == Hero.HeroIds.Vikings_Teleporter;
        Sound.IsTerrorGoatScene = hero == Hero.HeroIds.Vikings_TerrorGoat;
    }
}
