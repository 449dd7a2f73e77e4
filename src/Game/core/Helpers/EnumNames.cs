namespace Marchwyn.Core;

public static class EnumNames
{
    /// <summary>Accepts exactly one name; <c>Enum.Parse</c> alone would also take numbers and lists of names.</summary>
    public static T Parse<T>(string name)
        where T : struct, Enum =>
        Enum.IsDefined(typeof(T), name)
            ? Enum.Parse<T>(name)
            : throw new FormatException($"'{name}' is not a {typeof(T).Name}");
}
