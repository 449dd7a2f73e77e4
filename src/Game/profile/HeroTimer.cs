namespace Marchwyn.Profile;

/// <summary>The countdown of a rented hero. It runs on while the game is closed, but only ends in the menus.</summary>
public sealed class HeroTimer
{
    private const int NoSkill = -1;

    public static readonly TimeSpan ZeroTimeSpan = TimeSpan.Zero;

    /// <summary>Raised with the time left, on each check before the end.</summary>
    [PublicAPI]
    public static event Action<TimeSpan>? OnHeroTimerUpdated;

    /// <summary>Raised once, with the hero whose time ran out.</summary>
    public static event Action<Hero.HeroIds>? OnHeroTimerEnded;

    private readonly Func<Hero.HeroIds> getRentedHero;

    /// <summary>A nation keeps its timer for the whole run, so the timer never unsubscribes.</summary>
    public HeroTimer(Func<Hero.HeroIds> getRentedHero)
    {
        this.getRentedHero = getRentedHero;
        TimeController.OnTickAction += HandleOnTick;
        MainUIController.OnGameScreenChanged += HandleOnGameScreenChanged;
    }

    /// <summary>The id of the skill version that was rented.</summary>
    public int HeroSkillId { get; set; } = NoSkill;

    public DateTime StartTime { get; set; }
    public int DurationInMinutes { get; set; }
    public bool IsTimerRunning { get; set; }

    /// <summary>Negative after the end.</summary>
    public TimeSpan GetTimeLeft() => CountdownClock.GetTimeLeft(StartTime, TimeSpan.FromMinutes(DurationInMinutes));

    public bool IsSet() => StartTime != default;

    [PublicAPI]
    public string GetFormatedTimer() => Helpers.GetTimeStringFromTimeSpan(GetTimeLeft());

    /// <summary>The share of the rental that is left: 1 at the start, 0 at the end.</summary>
    [PublicAPI]
    public float GetTotalProgress() => (float)(GetTimeLeft().TotalSeconds / (DurationInMinutes * 60.0));

    public bool IsGameRunning() => TimeController.Instance.IsGameRunning;

    /// <summary>Starts a full rental, unless one of this skill version is still running.</summary>
    public void SetOrUpdateTimer(int skillId)
    {
        if (IsTimerRunning && skillId == HeroSkillId && GetTimeLeft() > ZeroTimeSpan)
            return;
        HeroSkillId = skillId;
        StartTime = CountdownClock.Now;
        DurationInMinutes = Balancing.Instance.HeroTimerDurationInMinutes;
        IsTimerRunning = true;
    }

    public void StopTimer()
    {
        StartTime = DeviceClock.Now;
        IsTimerRunning = false;
    }

    public void ResetTimer()
    {
        HeroSkillId = NoSkill;
        DurationInMinutes = 0;
        StartTime = default;
        IsTimerRunning = false;
    }

    public void UpdateTimer()
    {
        if (!IsGameRunning())
            CheckTimeLeft();
    }

    public JSONObject Serialize() =>
        new()
        {
            ["HeroSkillId"] = HeroSkillId,
            ["StartTime"] = IsSet() ? Helpers.UnixTimestampFromDateTime(StartTime) : -1,
            ["DurationInMinutes"] = DurationInMinutes,
            ["IsTimerRunning"] = IsTimerRunning,
        };

    public void Deserialize(JSONObject? jsonObject)
    {
        if (jsonObject is null)
            return;
        HeroSkillId = jsonObject.GetInt("HeroSkillId", NoSkill);
        StartTime = SavedTime.Find(jsonObject, "StartTime") ?? StartTime;
        DurationInMinutes = jsonObject.GetInt("DurationInMinutes");
        IsTimerRunning = jsonObject.GetBool("IsTimerRunning");
    }

    private void CheckTimeLeft()
    {
        if (!IsTimerRunning)
            return;
        if (GetTimeLeft() is var timeLeft && timeLeft > ZeroTimeSpan)
            SafeCall.Raise(this, OnHeroTimerUpdated, timeLeft);
        else
            SaveController.Commit(End);
    }

    private void End()
    {
        IsTimerRunning = false;
        SafeCall.Raise(this, OnHeroTimerEnded, getRentedHero());
    }

    private void HandleOnTick()
    {
        if (MainUIController.Instance.OrNull()?.CurrentGameScreen == GameScreen.Hero)
            UpdateTimer();
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        // the main screen ends a match, also while TimeController has yet to hear of it
        if (gameScreen == GameScreen.MainScreen)
            CheckTimeLeft();
        else if (gameScreen == GameScreen.Hero)
            UpdateTimer();
    }
}
