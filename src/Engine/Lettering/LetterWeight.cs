namespace Marchwyn.Engine.Lettering;

/// <summary>How thick the letters of a text are. All weights are grown from the same bones.</summary>
public enum LetterWeight
{
    /// <summary>Labels and running text.</summary>
    Text,

    /// <summary>Small white text with an outline, which would look thinner than it is.</summary>
    Outlined,

    /// <summary>Headings, buttons, prices.</summary>
    Heavy,
}
