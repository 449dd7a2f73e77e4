namespace Marchwyn.Engine.Content;

/// <summary>A picture or a sound. The game goes on without one that content names and nobody has made.</summary>
internal interface IMayBeMissing
{
    bool IsMissing { get; }
}
