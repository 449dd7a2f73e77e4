/*
 * Waits StartDelay after each enabling, then moves one image property from StartValue to EndValue
 * frame by frame in a routine, and back again with BlendBack. Created chooses the setter from
 * PropertyName once, so the name has to be set before; an unknown name leaves the setter null and
 * SetValue without effect.
 */
namespace Marchwyn.UI;

/// <summary>Blends one property of an image to a target value after a delay, and optionally back.</summary>
public sealed class BlendShaderProperty : Component
{
    private Action<Image, float>? setter;

    /// <summary>White, Grey, Shine or Fill.</summary>
    public string PropertyName { get; set; } = "White";
    public float StartValue { get; set; }
    public float EndValue { get; set; } = 1;
    public float Duration { get; set; } = 1;
    public float StartDelay { get; set; }
    public bool BlendBack { get; set; }

    /// <summary>The delay before blending back, as a multiple of the duration.</summary>
    public float BlendBackDelay { get; set; }

    /// <summary>Defaults to the image on the same object.</summary>
    public Image? MyImage { get; set; }

    public void StartLerp()
    {
        // The delayed call may find the object inactive; then the blend is left out.
        if (Object.IsActive)
            StartRoutine(BlendTo());
    }

    protected override void Created()
    {
        MyImage ??= Get<Image>();
        setter = PropertyName switch
        {
            "White" => static (image, value) => image.White = value,
            "Grey" => static (image, value) => image.Grey = value,
            "Shine" => static (image, value) => image.Shine = value,
            "Fill" => static (image, value) => image.Fill = value,
            _ => null,
        };
        // Puts the image at the start value before the delay begins.
        SetValue(StartValue);
    }

    protected override void Enabled()
    {
        if (MyImage is null)
            return;
        if (setter is null)
            Log.Warning($"Unable to blend, no Shader-property with the name '{PropertyName}' found!");
        CallLater(nameof(StartLerp), StartDelay);
    }

    private IEnumerator<Wait> BlendTo()
    {
        for (float progress = 0; progress < 1; )
        {
            // With a duration of 1 and frames of 0.4 seconds, progress runs 0.4, 0.8, 1.2; the cap
            // makes the last step land on EndValue.
            progress += Time.Delta / Duration;
            SetValue(float.Lerp(StartValue, EndValue, Math.Min(progress, 1)));
            yield return Wait.NextFrame;
        }
        if (!BlendBack)
            yield break;
        yield return Wait.Seconds(BlendBackDelay * Duration);
        for (float progress = 0; progress < 1; )
        {
            progress += Time.Delta / Duration;
            SetValue(float.Lerp(EndValue, StartValue, Math.Min(progress, 1)));
            yield return Wait.NextFrame;
        }
    }

    private void SetValue(float value)
    {
        // The image can be destroyed while the routine is still running.
        if (MyImage.Exists())
            setter?.Invoke(MyImage, value);
    }
}
