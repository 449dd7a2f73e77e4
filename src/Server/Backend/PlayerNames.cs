namespace Marchwyn.Server.Backend;

using Marchwyn.Server.Backend.Api;

/// <summary>Names need not be unique: the server appends "_" and the id, and the game cuts that off.</summary>
internal static class PlayerNames
{
    public const string Fallback = "MARCHHERO";

    public static string WithId(string name, int id) => $"{name}_{id}";

    /// <summary>The id at the end of a full name.</summary>
    public static int? FindId(string fullName) =>
        fullName.Split('_') is [_, var digits] ? RequestForm.ParseId(digits) : null;
}
