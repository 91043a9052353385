using Quarrymoor.Model.Framework;

namespace Quarrymoor.Model.Shop;

/// <summary>A place of the game is a good moment for an offer; whether there is one, the backend decides.</summary>
public sealed record SpecialOfferGenerateFromLocationInput : ICommandInputData;

[Command("SpecialOffer:GenerateFromLocation")]
internal sealed class SpecialOfferGenerateFromLocationCommand : EmptyCommand<GameModelContext, SpecialOfferGenerateFromLocationInput>;
