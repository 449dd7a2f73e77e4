namespace Marchwyn.ActiveSkills;

public sealed class ActiveSkillShield : ActiveSkill
{
    /// <summary>Three flags travel as three decimal digits: 101 is the first and the last.</summary>
    public static bool[] ShieldStatesFromByte(byte states) => [states > 99, states % 100 > 9, states % 10 > 0];

    public static byte ShieldStatesToByte(bool[] states) =>
        (byte)((states[0] ? 100 : 0) + (states[1] ? 10 : 0) + (states[2] ? 1 : 0));
}
