namespace Marchwyn.UI;

public sealed class UIQuestScreen : Component
{
    /// <summary>A claimed reward's icon has landed; the quest controller pays it.</summary>
    public static event Action<Quest>? OnQuestRewardAnimationComplete;
}
