/*
 * Supplies the name lists from which SwarmGroupAIController picks by the remainder of a number
 * divided by the list's length. Adding or removing a name therefore shifts the others' picks as
 * much as reordering does.
 */
namespace Marchwyn.SwarmLogic;

/// <summary>What bots are called. All clients pick by number, so the order matters.</summary>
internal static class BotNames
{
    /// <summary>
    /// Used in training mode only. With eight names, number 13 leaves 5 and gives "Sparring Sven".
    /// </summary>
    public static readonly string[] TrainingBotNicknames =
        ["Barrel", "Scarecrow", "Old Shield", "Strawbeard", "Dummy Dag", "Sparring Sven", "Woodhead", "Patient Pål"];

    /// <summary>
    /// With 110 names, two bots in one room share a name only if their view ids differ by a
    /// multiple of 110.
    /// </summary>
    public static readonly string[] BotNicknames =
    [
        "Grimnar", "Astrid", "Ulfar", "Sigga", "Torvik", "Runa", "Hakon77", "Freydis", "Bjarki", "Ylva",
        "OddOne", "Skjold", "Eirny", "Gunnvald", "Halla", "Stormur", "Ketil", "Signe", "Varg", "Dagny",
        "HornedHelmet", "Rolf the Red", "Asgerd", "Knut", "MeadQueen", "Leifur", "Solveig", "Ivar", "Thyra", "Ragnvald",
        "Brynja", "AxeMaxe", "Hilda", "Orm", "Ragna", "Sten", "LadyLongship", "Tove", "Egil", "Gyda",
        "Beardo", "Kari", "Hrolf", "Embla", "Snorri", "Frostbite", "Liv", "Asbjorn", "Inga", "Troels",
        "Fjordy", "Svala", "Gorm", "Idunn", "Bersi", "Herring", "Alva", "Thorgal", "Randi", "Vidar",
        "NoMercy", "Jorunn", "Arngrim", "Saga", "Finnbog", "Bjorka", "Revna", "Haldor", "Tora", "SirSwims",
        "Eldrid", "Magnus", "Wolfie", "Gudrun", "Hemming", "Ronja", "Ulf", "Seastorm", "Yrsa", "Kolbein",
        "Thunderjon", "Alfhild", "Steinar", "Berit", "Njal", "Ravenna", "Hogne", "Sunniva", "Audun", "Dragonfly",
        "Gisli", "Ingrid", "Tjorven", "Sverre", "Moose", "Hervor", "Birger", "Linnea", "Krakemut", "Oda",
        "Rune", "Skadi", "Torfinn", "Maren", "Ironbelly", "Aslaug", "Viggo", "Nanna", "Eskil", "Lucky7",
    ];
}
