namespace Marchwyn.UI;

/// <summary>A marker component without behaviour.</summary>
public sealed class AddStandAloneEvent : Component;
