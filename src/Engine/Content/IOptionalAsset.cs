namespace Marchwyn.Engine.Content;

/// <summary>A sprite or sound. If content references one that doesn't exist, a placeholder is used.</summary>
internal interface IOptionalAsset
{
    bool IsMissing { get; }
}
