namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillShield : ActiveSkill
{
    /// <summary>The three shields are sent as decimal digits: 101 means the first and the third.</summary>
    public static bool[] ShieldStatesFromByte(byte states) => [states > 99, states % 100 > 9, states % 10 > 0];

    public static byte ShieldStatesToByte(bool[] states) =>
        (byte)((states[0] ? 100 : 0) + (states[1] ? 10 : 0) + (states[2] ? 1 : 0));
}
