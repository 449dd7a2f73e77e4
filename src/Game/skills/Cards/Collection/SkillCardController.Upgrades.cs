namespace Marchwyn.ActiveSkills;

// Upgrade timers with their reminder, and what the player's level unlocks.
public sealed partial class SkillCardController
{
    private const string NotificationKey = "LastUpgradeNotificationId";

    public delegate void OnUpgradeFinishedHandler(ActiveSkillData currentSkillData, ActiveSkillData targetSkillData);

    /// <summary>The cards have been exchanged already; a flight on the screen only shows it.</summary>
    public static event OnUpgradeFinishedHandler? OnUpgradeFinished;

    private ActiveSkillData? remindedCard;

    public static int LastNotificationId
    {
        get => Preferences.GetInt(NotificationKey, LocalNotificationController.NoNotification);
        set => Preferences.Set(NotificationKey, value);
    }

    /// <summary>Upgrades that finished since the player last opened the card menu.</summary>
    public int FinishedUpgradeCount { get; private set; }

    /// <summary>Exchanges one copy of the card for one of the next tier; an epic card gains a copy.</summary>
    public void FinishUpgrade(ActiveSkillData card) =>
        SaveController.Commit(() =>
        {
            card.FinishUpgrade();
            var target = card.IsEpicSkill() ? card : GetSkillDataOfHigherCategory(card);
            bool isMenuOpen = MainUIController.Instance.CurrentGameScreen == GameScreen.SkillCardMenu;
            AddSkillCardToInventory(target.ID, 1, refillHealth: isMenuOpen);
            if (target.ID != card.ID)
                RemoveSkillCardFormInventory(card.ID, 1);
            if (card.Amount == 0 && IsSkillCardSelected(card))
                RemoveSkillFromSelection(card);
            if (!isMenuOpen)
                FinishedUpgradeCount++;
            AnalyticsController.Instance.SetUserProperty($"{card.SkillType}Upgrade", $"{card.Stars}");
            SafeCall.Raise(this, OnUpgradeFinished, handler => handler(card, target));
            QuestController.Instance.CheckQuests(QuestType.Upgrade, QuestTargetType.Skill, 1);
        });

    /// <summary>Call it in the commit that takes the price.</summary>
    public void SkipUpgrade(ActiveSkillData card)
    {
        if (card.IsUpgrading)
            FinishUpgrade(card);
    }

    public void CheckUpgradeFinished()
    {
        // the timer is stopped inside the commit: saved on its own, that would lose the upgrade
        foreach (var card in Cards)
            if (card.IsUpgrading && card.GetUpgradeTimeLeft() <= TimeSpan.Zero)
                FinishUpgrade(card);
    }

    /// <summary>A card or a hero's skill unlocks at exactly this level.</summary>
    public bool HasUnlocksForLevel(int level) => Cards.Concat(HeroSkills).Any(record => record.UnlockLevel == level);

    public bool HasNewSkills() => Cards.Exists(static card => card.IsNewInCollection);

    public bool HasNewHeroSkill() => HeroSkills.Exists(IsNew);

    public bool HasUnlockedHeroSkill() =>
        HeroSkills.Exists(static skill => skill.State != ActiveSkillData.SkillState.Locked);

    /// <summary>Replaces the reminder with one for the end of this card's upgrade.</summary>
    public void SetLocalNotification(ActiveSkillData? card)
    {
        if (
            card is null
            || LocalNotificationController.Instance.OrNull() is not { } notifications
            || !OptionController.Instance.IsNotificationActivate
            || TutorialController.Instance.IsInTutorial
        )
            return;
        RemoveLocalNotification();
        remindedCard = card;
        LastNotificationId = notifications.SetLocalNotification(
            Texts.Get("Push.SkillUpgradeFinished.Title"),
            Texts.Get("Push.SkillUpgradeFinished.Description").Replace("[SkillName]", Texts.Get(card.TitleTerm)),
            (int)card.GetUpgradeTimeLeft().TotalSeconds
        );
    }

    public void RemoveLocalNotification()
    {
        remindedCard = null;
        if (LastNotificationId != LocalNotificationController.NoNotification)
            LocalNotificationController.Instance.OrNull()?.DeleteNotificationByID(LastNotificationId);
    }

    private static bool IsNew(ActiveSkillData record) => record.State == ActiveSkillData.SkillState.IsNew;

    // an upgrade that ended while the player was away is about to be booked, and needs no second reminder
    private ActiveSkillData? FindNextUpgrade() =>
        Cards
            .Where(static card => card.IsUpgrading && card.GetUpgradeTimeLeft() > TimeSpan.Zero)
            .MinBy(static card => card.GetUpgradeTimeLeft());

    /// <summary>Moves the reminder to the upgrade that ends next; a skipped one must not be announced later.</summary>
    private void UpdateReminder()
    {
        var next = FindNextUpgrade();
        if (next == remindedCard)
            return;
        RemoveLocalNotification();
        SetLocalNotification(next);
    }

    private void Unlock(int level)
    {
        foreach (var record in Cards.Concat(HeroSkills))
            record.CheckSkillState(level);
    }

    private void HandleOnTickAction()
    {
        // the end of an upgrade takes the old card away, which the player may need until his match is over
        if (!NetworkController.Instance.IsMatchOpen)
            CheckUpgradeFinished();
    }

    private void HandleOnLevelUp(int level)
    {
        Unlock(level);
        foreach (var card in Cards.Where(static card => card.Stars > 1 && card.IsSkillUnlocked()))
            QuestController.Instance.CheckQuests(
                QuestType.Unlock,
                card.Stars switch
                {
                    2 => QuestTargetType.SkillStar2,
                    3 => QuestTargetType.SkillStar3,
                    _ => QuestTargetType.SkillStar4,
                },
                1
            );
    }

    private void HandleOnGameScreenChanged(GameScreen gameScreen)
    {
        if (gameScreen == GameScreen.SkillCardMenu)
            FinishedUpgradeCount = 0;
        var previous = MainUIController.Instance.PreviousGameScreen;
        if (previous == GameScreen.SkillCardMenu)
            Cards.FindAll(static card => card.IsNewInCollection).ForEach(static card => card.SetSeen());
        else if (previous == GameScreen.Hero)
            HeroSkills.ForEach(static skill => skill.SetSeen());
    }
}
