using System.Text.RegularExpressions;
using Quarrymoor.Model.Values;

namespace Quarrymoor.Content.Builder;

/// <summary>
/// The short forms of rewards, prices and loot. "5 coins, 1 gem" is a reward; loot also draws: "2-4 coins" is two, three or
/// four, and "70: 2 gems | 30: 1 brass" is one of both. Things are named as their tables name them, with or without an s.
/// </summary>
public sealed partial class ItemNames
{
    private readonly Dictionary<string, (ItemType Type, int Id)> _known = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>A table could not be read, so an unknown name is no error: it may stand in that table.</summary>
    public bool IsIncomplete { get; set; }

    public void Add(ItemType type, string name, int id) => _known[name] = (type, id);

    public string Reward(string text) =>
        Json.Write(
            new RewardVO([
                .. Parts(text, ',')
                    .Select(part =>
                    {
                        var (amount, type, id) = Item(part);
                        return int.TryParse(amount, out int count)
                            ? new ItemVO(type, id, count)
                            : throw new FormatException($"\"{amount}\" is no amount.");
                    }),
            ])
        );

    /// <summary>"2 wool"</summary>
    public ItemVO One(string text) =>
        Item(text) is var (amount, type, id) && int.TryParse(amount, out int count)
            ? new(type, id, count)
            : throw new FormatException($"\"{text}\" is no amount.");

    public string Loot(string text) => Json.Write(new LevelRewardVO([.. Parts(text, ',').Select(LootItem)]));

    private LevelItemVO LootItem(string part)
    {
        if (!part.Contains('|'))
        {
            var (amount, type, id) = Item(part);
            return new($"{(int)type}", $"{id}", Range(amount));
        }
        var choices = Parts(part, '|')
            .Select(choice =>
            {
                var match = Weight().Match(choice);
                if (!match.Success)
                    throw new FormatException($"\"{choice}\" has no weight: write it as \"30: 1 gem\".");
                int weight = int.Parse(match.Groups[1].Value);
                if (weight < 2)
                    throw new FormatException("A weight is 2 or more: the last unit is never drawn.");
                return (Weight: weight, Item: Item(match.Groups[2].Value));
            })
            .ToList();
        return new(
            string.Join('|', choices.Select(c => $"{(int)c.Item.Type},{c.Weight}")),
            string.Join(',', choices.Select(c => c.Item.Id)),
            string.Join('^', choices.Select(c => Range(c.Item.Amount)))
        );
    }

    /// <summary>People write both ends; the upper one is stored as the first that is never drawn.</summary>
    private static string Range(string amount)
    {
        int dash = amount.IndexOf('-');
        if (dash < 0)
            return amount;
        int low = int.Parse(amount[..dash]),
            high = int.Parse(amount[(dash + 1)..]);
        return low < high ? $"{low}-{high + 1}" : throw new FormatException($"\"{amount}\" is an empty range.");
    }

    private (string Amount, ItemType Type, int Id) Item(string text)
    {
        var match = Amount().Match(text.Trim());
        if (!match.Success)
            throw new FormatException($"\"{text.Trim()}\" is no item: write it as \"5 coins\".");
        string name = match.Groups[2].Value;
        if (_known.TryGetValue(name, out var found) || name.EndsWith('s') && _known.TryGetValue(name[..^1], out found))
            return (match.Groups[1].Value, found.Type, found.Id);
        return IsIncomplete
            ? (match.Groups[1].Value, ItemType.Material, 0)
            : throw new FormatException($"Nothing is named \"{name}\".{Suggestion.For(name, _known.Keys)}");
    }

    private static IEnumerable<string> Parts(string text, char delimiter) =>
        text.Split(delimiter, StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    [GeneratedRegex(@"^(\d+(?:-\d+)?) (.+)$")]
    private static partial Regex Amount();

    [GeneratedRegex(@"^(\d+): (.+)$")]
    private static partial Regex Weight();
}
