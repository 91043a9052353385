/*
 * Turns a short text into a reward: Read cuts it at each comma followed by a space, and ReadOne
 * looks the name in each piece up in the definitions, materials before spirits.
 */
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Server;

/// <summary>Rewards and prices that only the backend knows, written as in the tables: "2 wool, 1 clay".</summary>
internal static class Things
{
    public static RewardVO Read(GameDefinitions definitions, string text) =>
        new([.. text.Split(", ").Select(t => ReadOne(definitions, t))]);

    private static ItemVO ReadOne(GameDefinitions definitions, string text)
    {
        // Only the first space divides, so a name may hold more of them.
        int space = text.IndexOf(' ');
        string name = text[(space + 1)..];
        int amount = int.Parse(text[..space]);
        // A material also answers to its name with an s: "3 bricks" finds "brick".
        if (definitions.Get<MaterialDefinition>().FirstOrDefault(m => m.Name == name || m.Name + "s" == name) is { } material)
            return new(ItemType.Material, material.Id, amount);
        return definitions.Get<SpiritDefinition>().FirstOrDefault(s => s.Name == name) is { } spirit
            ? new(ItemType.Spirit, spirit.Id.Id, amount)
            : throw new InvalidDataException($"There is nothing called {name}.");
    }
}
