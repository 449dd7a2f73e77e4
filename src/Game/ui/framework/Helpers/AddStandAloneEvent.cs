namespace Marchwyn.UI;

/// <summary>Marks an object that needs no one around it.</summary>
public sealed class AddStandAloneEvent : Component;
