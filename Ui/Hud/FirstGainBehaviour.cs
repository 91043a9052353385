/*
 * Hides its object until the amount of one material departs from what the game start gives, then
 * stores that in the prefs under a key per material.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Model.Materials;
using Quarrymoor.Model.Values;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>Keeps a counter away until the player first gains what it counts. What everybody begins with is no gain.</summary>
public sealed class FirstGainBehaviour : ThornEngineBehavior<PresentationContext>
{
    public MaterialIdEnum MaterialId { get; set; }

    private string Key => $"COUNTER_SEEN_{(int)MaterialId}";

    protected override void OnCreate()
    {
        // Bound to creation, not to enabling: a hidden object must still hear the change that
        // shows it.
        RegisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);
        int first = Context.GameModelContext.Definitions.GetGameStartDefinition().Rewards?.GetMaterialAmount((int)MaterialId) ?? 0;
        bool isKnown =
            Context.PrefsManager.GetBool(Key) || Context.GameModelContext.MaterialsModelReadOnly.GetMaterialAmount(MaterialId) != first;
        Object.Active = isKnown;
    }

    protected override void OnDestroy() => UnregisterEvent<MaterialsModel.MaterialChangedEvent>(OnMaterialChanged);

    private void OnMaterialChanged(MaterialsModel.MaterialChangedEvent e)
    {
        // Shown without a stored key, it still stores one at the next change: begun with 10, now
        // 25, spent back to 10, it stays.
        if (e.MaterialId != (int)MaterialId || Object.Active && Context.PrefsManager.GetBool(Key))
            return;
        Context.PrefsManager.SetBool(Key, true);
        Object.Active = true;
    }
}
