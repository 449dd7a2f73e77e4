namespace Marchwyn.UI;

/// <summary>Leads one of a picture's own values to another one after a while, and back if wanted: how white it is, how grey.</summary>
public sealed class BlendShaderProperty : Component
{
    private Action<Image, float>? write;

    /// <summary>White, Grey, Shine or Fill.</summary>
    public string PropertyName { get; set; } = "White";
    public float StartValue { get; set; }
    public float EndValue { get; set; } = 1;
    public float Duration { get; set; } = 1;
    public float StartDelay { get; set; }
    public bool BlendBack { get; set; }

    /// <summary>How long it waits before it blends back, in durations.</summary>
    public float BlendBackDelay { get; set; }

    /// <summary>The picture on the same object when none is given.</summary>
    public Image? MyImage { get; set; }

    public void StartLerp()
    {
        if (Object.IsActive)
            StartRoutine(BlendTo());
    }

    protected override void Created()
    {
        MyImage ??= Get<Image>();
        write = PropertyName switch
        {
            "White" => static (image, value) => image.White = value,
            "Grey" => static (image, value) => image.Grey = value,
            "Shine" => static (image, value) => image.Shine = value,
            "Fill" => static (image, value) => image.Fill = value,
            _ => null,
        };
        Write(StartValue);
    }

    protected override void Enabled()
    {
        if (MyImage is null)
            return;
        if (write is null)
            Log.Warning($"Unable to blend, no Shader-property with the name '{PropertyName}' found!");
        CallLater(nameof(StartLerp), StartDelay);
    }

    private IEnumerator<Wait> BlendTo()
    {
        for (float share = 0; share < 1; )
        {
            share += Time.Delta / Duration;
            Write(float.Lerp(StartValue, EndValue, Math.Min(share, 1)));
            yield return Wait.NextFrame;
        }
        if (!BlendBack)
            yield break;
        yield return Wait.Seconds(BlendBackDelay * Duration);
        for (float share = 0; share < 1; )
        {
            share += Time.Delta / Duration;
            Write(float.Lerp(EndValue, StartValue, Math.Min(share, 1)));
            yield return Wait.NextFrame;
        }
    }

    private void Write(float value)
    {
        if (MyImage.Exists())
            write?.Invoke(MyImage, value);
    }
}
