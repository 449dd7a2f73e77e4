namespace Marchwyn.UI;

/// <summary>The floating number of soldiers that a swarm has gained or lost.</summary>
public sealed class SwarmDamageText : Component
{
    private const float RiseDistance = 8;
    private const float RiseSeconds = 1.5f;

    /// <summary>The number comes after the blow's burst.</summary>
    private const float DelaySeconds = 0.2f;
    private const float PopSeconds = 0.25f;
    private const float EndScale = 0.7f;
    private const float FadeDelaySeconds = 0.5f;
    private const float FadeSeconds = 1;

    /// <summary>Gains rise on the left and losses on the right, or an exchange of blows would read as one number.</summary>
    private const float OffsetX = 6;

    /// <summary>Added at random, to keep the numbers of several blows apart.</summary>
    private const float MaxExtraOffsetX = 2;

    private static readonly Color GainColor = Color.Hex("#8df25c"),
        GainLowerColor = Color.Hex("#48c22e"),
        GainOutlineColor = Color.Hex("#123d1c");
    private static readonly Color LossColor = Color.White,
        LossLowerColor = Color.Hex("#ffb7a8"),
        LossOutlineColor = Color.Hex("#b01a2c");

    private TextRenderer damageText;

    public void InitDamageAnimation(int damageCount)
    {
        Tweens.Stop(Object);
        Tweens.Stop(damageText);
        bool isGain = damageCount >= 0;
        damageText.Value = isGain ? $"+{damageCount}" : $"{damageCount}";
        (damageText.Color, damageText.LowerColor, damageText.OutlineColor) = isGain
            ? (GainColor, GainLowerColor, GainOutlineColor)
            : (LossColor, LossLowerColor, LossOutlineColor);
        Object.LocalRotation = Quaternion.Identity;
        float offset = OffsetX + RandomNumbers.Shared.Range(0, MaxExtraOffsetX);
        Object.LocalPosition = new Vector3(isGain ? -offset : offset, 0, 0);
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).Delay(DelaySeconds);
        Object.ScaleTo(EndScale, RiseSeconds - PopSeconds - DelaySeconds).Delay(PopSeconds + DelaySeconds);
        Object.MoveAxisTo(1, RiseDistance, RiseSeconds);
        damageText.FadeTo(0, FadeSeconds).Ease(Ease.InQuad).Delay(FadeDelaySeconds).OnEnd(ReturnToPool);
    }

    protected override void Created() => damageText = Object.GetRequired<TextRenderer>();

    private void ReturnToPool() => FXPool.Instance.FreePooledObject(Object);
}
