namespace Quarrymoor.Model.Actions;

/// <summary>The backend may have something to offer now. Only the game asks for it, also from a script that both sides play.</summary>
[ScriptAction("special_offer_generate")]
public sealed class LocationActionGenerateSpecialOffer(ActionBase.Parameters parameters) : LocationActionAtOnce(parameters)
{
    protected override void Change() { }

    protected override void Show() => Location.ProcessSpecialOfferGenerateFromLocationCommand();
}
