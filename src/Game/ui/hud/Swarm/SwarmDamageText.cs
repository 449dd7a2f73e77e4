namespace Marchwyn.UI;

/// <summary>Soldiers that a swarm has won or lost: a number that pops up, rises and fades.</summary>
public sealed class SwarmDamageText : Component
{
    private const float Rise = 8;
    private const float SecondsToRise = 1.5f;
    private const float SecondsToPop = 0.35f;
    private const float SecondsToStay = 1;
    private const float SecondsToFade = 0.5f;

    /// <summary>Numbers that come at once stand beside each other.</summary>
    private const float Aside = 2.5f;

    private static readonly Color Won = Color.Hex("#8df25c"),
        WonBelow = Color.Hex("#48c22e"),
        WonInk = Color.Hex("#123d1c");
    private static readonly Color Lost = Color.White,
        LostBelow = Color.Hex("#ffb7a8"),
        LostInk = Color.Hex("#b01a2c");

    private TextRenderer damageText;

    public void InitDamageAnimation(int damageCount)
    {
        Tweens.Stop(Object);
        Tweens.Stop(damageText);
        bool isWon = damageCount >= 0;
        damageText.Value = isWon ? $"+{damageCount}" : $"{damageCount}";
        (damageText.Color, damageText.LowerColor, damageText.OutlineColor) = isWon
            ? (Won, WonBelow, WonInk)
            : (Lost, LostBelow, LostInk);
        Object.LocalRotation = Quaternion.Identity;
        Object.LocalPosition = new Vector3(RandomNumbers.Shared.Range(-Aside, Aside), 0, 0);
        Object.LocalScale = Vector3.One;
        Object.PunchScale(new Vector3(0.7f), SecondsToPop, vibrato: 4, elasticity: 0.5f);
        Object.MoveAxisTo(1, Rise, SecondsToRise);
        damageText.FadeTo(0, SecondsToFade).Delay(SecondsToStay).OnEnd(Return);
    }

    protected override void Created() => damageText = Object.Need<TextRenderer>();

    private void Return() => FXPool.Instance.FreePooledObject(Object);
}
