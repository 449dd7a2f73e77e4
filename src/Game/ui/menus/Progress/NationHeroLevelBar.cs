namespace Marchwyn.UI;

/// <summary>An experience bar that fills up, and starts again at a level-up.</summary>
public sealed class NationHeroLevelBar : Component
{
    private const float FillSeconds = 0.5f;

    private Tween? fillBarTweener;

    public Image ProgressFillBarImage { get; set; }
    public Sprite LevelMaxFillbarSprite { get; set; }
    public Text NationHeroLevelText { get; set; }
    public Text NationHeroProgressText { get; set; }
    public SceneObject MaxLevelFx { get; set; }
    public Animator Animator { get; set; }

    public void Init() => SetFillBarAmount(Level.GetRequiredXp() == 0 ? 1 : 0);

    public void SetProgress(float start, float target, bool lvlup)
    {
        StopRoutines();
        if (lvlup)
            StartRoutine(FillThroughLevelUp(start, target));
        else
            Fill(start, target);
        UpdateTexts();
    }

    public void SetFillbarToMax()
    {
        SetProgress(ProgressFillBarImage.Fill, 1, false);
        ProgressFillBarImage.Sprite = LevelMaxFillbarSprite;
        MaxLevelFx.SetActive(true);
        NationHeroLevelText.Value = Helpers.GetLocalizedString("Level.Max");
        NationHeroProgressText.Value = Helpers.GetLocalizedString("XP.MaxLevelReached");
    }

    public void KillTween() => fillBarTweener?.Stop();

    public void SetFillBarAmount(float amount) => ProgressFillBarImage.Fill = amount;

    public void SetNationTextValues()
    {
        NationHeroProgressText.Value = $"XP {Level.CurrentXp} / {Level.GetRequiredXp()}";
        NationHeroLevelText.Value = $"{Level.PlayerLevel}";
    }

    public bool HasReachedMaxLevel() => Level.PlayerLevel >= Balancing.Instance.MaxPlayerLevel;

    protected override void Enabled()
    {
        if (SaveController.Instance.SavegameLoaded)
            Init();
        SaveController.OnSaveGameLoaded += Init;
    }

    protected override void Disabled()
    {
        SaveController.OnSaveGameLoaded -= Init;
        MaxLevelFx.SetActive(false);
    }

    private IEnumerator<Wait> FillThroughLevelUp(float start, float target)
    {
        Fill(start, 1);
        yield return Wait.Seconds(FillSeconds);
        Animator.SetTrigger("StartGet");
        Fill(0, target);
        UpdateTexts();
    }

    private void Fill(float start, float target)
    {
        KillTween();
        SetFillBarAmount(start);
        fillBarTweener = Tweens.Number(start, target, FillSeconds, SetFillBarAmount, this).Ease(Ease.InOutSine);
    }

    private void UpdateTexts()
    {
        if (MainUIController.Instance.CurrentGameScreen != GameScreen.Hero)
            SetNationTextValues();
    }
}
