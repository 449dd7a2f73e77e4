namespace Marchwyn.UI;

/// <summary>Marks the place at which flying rewards of one type land.</summary>
public sealed class UiTweenTarget : Component
{
    public enum TweenTargetType
    {
        Gold,
        Mana,
        Rubies,
        Skill,
        Potion,
        GamePoints,
        PotPoints,
    }

    public TweenTargetType CurrentTweenTargetType { get; set; }

    protected override void Enabled() => UiTweenTargetController.TweenTargets.Add(this);

    protected override void Disabled() => UiTweenTargetController.TweenTargets.Remove(this);
}
