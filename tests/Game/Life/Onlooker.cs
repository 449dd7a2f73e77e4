namespace Marchwyn.Tests.Game.Life;

using System.Numerics;
using Marchwyn.Core;
using Marchwyn.Engine.Rendering;
using Marchwyn.Engine.Runtime;
using Marchwyn.Engine.Typography;
using Marchwyn.Tests.Game.Tutorial;

/// <summary>Draws what the player sees, without a window, and reads what is written there.</summary>
internal sealed class Onlooker : ITextureBaker
{
    private readonly DrawList list = new();

    /// <summary>Texts with a placeholder, such as [value], that was never replaced.</summary>
    public HashSet<string> Unfinished { get; } = [];

    public AtlasRegion White { get; } = new(0, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One);

    public void Look()
    {
        // only a debug build writes the bots' thoughts below their names
        Balancing.Instance.ShowAiStrategyInEditor = false;
        World.Current.TextureBaker = this;
        list.Clear();
        World.Current.Draw(list);
        foreach (var text in NewPlayer.Shown<Text>())
            if (text.Value.AsSpan().ContainsAny('[', '*'))
                Unfinished.Add($"{text.Object.Path} reads '{text.Value}'");
    }

    public void Bake(Sprite sprite) =>
        sprite.Region = new AtlasRegion(0, Vector2.Zero, Vector2.One, -sprite.Pivot, sprite.Size - sprite.Pivot);

    public void Release(Sprite sprite) { }

    public void Bake(BakedGlyph glyph) => glyph.Face = White;
}
