namespace Marchwyn.Engine.Lettering;

/// <summary>The stroke thickness of a text. All weights are generated from the same skeletons.</summary>
public enum FontWeight
{
    /// <summary>Labels and running text.</summary>
    Text,

    /// <summary>Small white text with an outline, which would look thinner than it is.</summary>
    Outlined,

    /// <summary>Headings, buttons, prices.</summary>
    Heavy,
}
