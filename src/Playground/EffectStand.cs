namespace Marchwyn.Playground;

using System.Numerics;
using Marchwyn.Engine.Animation;
using Marchwyn.Engine.Content;
using Marchwyn.Engine.Data;
using Marchwyn.Engine.Objects;
using Marchwyn.Engine.Particles;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;

/// <summary>Plays the effect of its object's name again and again amid a band of soldiers.</summary>
public sealed class EffectStand : Component
{
    private const float Spacing = 3;

    /// <summary>The band and its effect, which may be on their way.</summary>
    private SceneObject band;
    private SceneObject effect;

    /// <summary>The object's scale that the game gives to the effect.</summary>
    public float Size { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;
    public float Height { get; set; }

    /// <summary>Where the effect looks, in degrees from the top of the map to the right.</summary>
    public float Heading { get; set; }

    /// <summary>How far band and effect move each second, from as far before the stand as they get behind it.</summary>
    public Vector3 Flight { get; set; }

    /// <summary>From start to start; an endless effect fades during the last second.</summary>
    public float Every { get; set; } = 2.5f;

    /// <summary>The band's radius; none at 0.</summary>
    public float Band { get; set; } = 8;

    /// <summary>What the effect's animation waits for.</summary>
    public string? Trigger { get; set; }

    /// <summary>How many columns and rows of the gallery it takes.</summary>
    public int Columns { get; set; } = 1;
    public int Rows { get; set; } = 1;

    public void Play()
    {
        effect.SetActive(false);
        band.LocalPosition = -Flight * (Every - 1) / 2;
        foreach (var system in effect.GetAllInChildren<ParticleSystem>(inactiveToo: true))
            system.IsEmitting = true;
        effect.SetActive(true);
        if (Trigger is not null)
            effect.Need<Animator>().SetTrigger(Trigger);
        CancelCalls();
        CallLater(nameof(Fade), Every - 1);
        CallLater(nameof(Play), Every);
    }

    public void Fade()
    {
        if (effect.Get<ParticleSystem>() is { } system)
            system.IsEmitting = false;
    }

    protected override void Started()
    {
        band = new SceneObject("Band", Object);
        AddSoldiers();
        effect = Templates.Create(Object.Name, parent: band);
        effect.SetActive(false);
        effect.LocalPosition = new Vector3(0, Height, 0);
        effect.LocalScale = new Vector3(Size);
        if (Heading != 0)
            effect.LocalAngles = new Vector3(0, Heading, 0);
        if (effect.Get<ParticleSystem>() is { } system)
            system.Tint = Tint;
        // so that there is always something to see
        CallLater(nameof(Play), RandomNumbers.Shared.Range(0, Every));
    }

    protected override void Frame()
    {
        if (Flight != default)
            band.LocalPosition += Flight * Time.Delta;
    }

    private void AddSoldiers()
    {
        // a turned lattice, so that no rows show
        var turn = Quaternion.CreateFromYawPitchRoll(0.38f, 0, 0);
        int reach = (int)(Band / Spacing) + 1;
        for (int x = -reach; x <= reach; x++)
        for (int z = -reach; z <= reach; z++)
        {
            var place = Vector3.Transform(new Vector3(x, 0, z) * Spacing, turn);
            if (place.Length() < Band)
                AddSoldier(place with { Y = 3 });
        }
    }

    private void AddSoldier(Vector3 place)
    {
        var soldier = Templates.Create("Bystander", parent: band);
        soldier.LocalPosition = place;
        soldier.Need<FlipBook>().Play(World.Current.Sprites.Frames("soldier", Flight == default ? "idle" : "running"));
    }
}
