namespace Marchwyn.Profile;

/// <summary>A hero's share of all the time played with heroes, from 0 to 1.</summary>
public readonly record struct HeroUsage(int HeroId, float Percentage);
