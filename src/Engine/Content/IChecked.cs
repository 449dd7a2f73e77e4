namespace Marchwyn.Engine.Content;

/// <summary>A record in a file of its own whose parts have to fit together.</summary>
internal interface IChecked
{
    /// <summary>The part that is wrong and what is wrong about it; null when all is well.</summary>
    (object Part, string What)? FindMistake();
}
