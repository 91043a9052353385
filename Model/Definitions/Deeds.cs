/*
 * Names the countable player actions as constant texts; the type column of daily tasks is declared
 * against them, so their values must match the stored rows.
 */
namespace Quarrymoor.Model.Definitions;

/// <summary>What tasks and honours count.</summary>
public static class Deeds
{
    public const string Dig = "dig",
        Lunch = "lunch",
        Chest = "chest",
        Talk = "talk",
        Turn = "turn",
        Move = "move",
        Lever = "lever",
        Read = "read",
        Star = "star",
        Wake = "wake",
        Search = "search",
        Brew = "brew",
        Puzzle = "puzzle",
        Artifact = "artifact",
        Level = "level";
}
