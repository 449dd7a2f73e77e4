namespace Marchwyn.ActiveSkills;

/// <summary>A hero's voice lines.</summary>
public sealed class HeroSoundSet
{
    public SoundId Selected { get; set; }
    public SoundId Equipt { get; set; }

    /// <summary>One of them, at random, answers a move order.</summary>
    public SoundId[] MoveOrders { get; set; } = [];
    public SoundId Skill { get; set; }
    public SoundId LevelUp { get; set; }
}
