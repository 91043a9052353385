using Quarrymoor.Model.Values;

namespace Quarrymoor.Model.Messages;

/// <summary>News from the makers, with a time, perhaps a reward and a way to somewhere.</summary>
public sealed class BoardMessage
{
    public MessageBoardId Id { get; internal set; } = null!;
    public DateTime AvailableFrom { get; internal set; }
    public DateTime AvailableTo { get; internal set; }
    public RewardVO Reward { get; internal set; }
    public bool IsClaimed { get; internal set; }
    public bool IsRead { get; internal set; }

    /// <summary>The texts are keys of the game's own texts.</summary>
    public bool IsLocalized { get; internal set; }
    public string? Subject { get; internal set; }
    public string? Title { get; internal set; }
    public string? Body { get; internal set; }
    public string? HeaderSprite { get; internal set; }
    public BoardMessageLink? Link { get; internal set; }
    public string? ShowOnScreen { get; internal set; }
    public string? ActionText { get; internal set; }

    /// <summary>Whether it may open by itself there.</summary>
    public bool IsShowOnScreen(ScreenEnum screen) =>
        ShowOnScreen switch
        {
            null or "" or "none" => true,
            "camp" => screen == ScreenEnum.Camp,
            "location" => screen == ScreenEnum.InGame,
            "map" => screen == ScreenEnum.Map,
            _ => false,
        };
}

/// <param name="Value">what the target needs to know: a number, or the address of a page</param>
public sealed record BoardMessageLink(string Target, string? Value)
{
    public const string TARGET_SHOP = "shop",
        TARGET_MAP = "map",
        TARGET_ACHIEVEMENT = "achievement",
        TARGET_MUSEUM = "museum",
        TARGET_LABORATORY = "laboratory",
        TARGET_FACILITY_CAPACITY = "facility_capacity",
        TARGET_FACILITY_REGENERATION = "facility_regeneration",
        TARGET_LINK = "link";
}
