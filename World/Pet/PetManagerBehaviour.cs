/*
 * Keeps the delver of one scene and passes it on to the PetManager. It registers itself when
 * created and unregisters before the delver is destroyed. SpawnPet builds the follower on the
 * first call and uses the same one again later, then sets place, target, visibility and skin.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Pet;

/// <summary>The delver's place in a location's scene: it comes and goes with it.</summary>
public sealed class PetManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private PetManager _pets = null!;
    private PlayerGhostFollower? _petInstance;

    protected override void OnCreate() => (_pets = Context.PetManager).RegisterBehaviour(this);

    protected override void OnDestroy()
    {
        _pets.UnregisterBehaviour(this);
        _petInstance?.Object.Destroy();
        _petInstance = null;
    }

    protected override void Update()
    {
        if (UpdateState.LowPriorityPrimeUpdate)
            _pets.RefreshClosestTile();
    }

    public PlayerGhostFollower SpawnPet(Transform player, bool showWhenIdle)
    {
        if (_petInstance == null)
            Object.Add("Pet", o =>
            {
                // The follower turns, hides and re-skins only this child, so its own object stays
                // active and goes on updating while unseen.
                var body = o.Add("Body").Transform;
                _petInstance = o.Add<PlayerGhostFollower>(p => (p.RotateGo, p.RotateGoOnlyOverYAxis, p.CenterOffset) = (body, true, .1f));
            });
        _petInstance!.Transform.Position = player.Position;
        _petInstance.SetPlayerTarget(player);
        _petInstance.ShowWhenIdle(showWhenIdle);
        UpdatePetSkin();
        return _petInstance;
    }

    public void UpdatePetSkin()
    {
        // Any link may be missing: no delver yet, no chosen skin, no definition or no template.
        // Then the present look stays.
        var model = Context.GameModelContext;
        if (
            _petInstance != null
            && model.PetModelReadOnly.PetSkinId is { } id
            && model.Definitions.GetPetSkinDefinition(id) is { } skin
            && Host.Get<Assets>().Find<Template>("Assets/Pets/" + skin.PetSkinAsset) is { } template
        )
            _petInstance.SetSkin(template);
    }
}
