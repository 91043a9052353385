namespace Quarrymoor.Model.Values;

/// <summary>The screens between which the player changes.</summary>
public enum ScreenEnum
{
    Empty,
    InGame,
    Camp = 3,
    Map,
    CharacterCreation,
}
