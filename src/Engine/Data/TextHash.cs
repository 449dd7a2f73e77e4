namespace Marchwyn.Engine.Data;

/// <summary>A string hash that is the same on every machine and in every run, unlike the runtime's.</summary>
public static class TextHash
{
    public static int Of(ReadOnlySpan<char> text)
    {
        int hash = 0;
        foreach (char character in text)
            hash = unchecked(31 * hash + character);
        return hash;
    }
}
