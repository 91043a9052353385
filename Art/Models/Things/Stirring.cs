/*
 * Gives a thing movement that follows its surroundings instead of a clip. Rolls returns a Stir for
 * a given radius, while Floats and Balances have the shape of a Stir themselves. Floats pairs a
 * rocking component on the part with a Buoyancy on the thing, and Balances builds a rope and
 * weight and adds a Counterweight. Both of these components ask PlaceAround in Update, and do
 * nothing with the place until its location is initialized.
 */
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.Kit;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Location.Visuals;

namespace Quarrymoor.Art.Models.Things;

/// <summary>What moves by itself, without a clip: the recipe of a thing names one of these.</summary>
internal static class Stirring
{
    /// <param name="o">the thing</param>
    /// <param name="part">what hangs on its hinge</param>
    internal delegate void Stir(SceneObject o, SceneObject part, Palette palette);

    /// <summary>As far as it is moved.</summary>
    public static Stir Rolls(float radius) =>
        (o, part, _) => o.Add<Asset_BallRotation>(b => (b.RotationRoot, b.Radius) = (part, 1 / (MathF.PI * radius)));

    /// <summary>It stands where it is dry. Water lifts it, and is never quite still.</summary>
    public static void Floats(SceneObject o, SceneObject part, Palette palette)
    {
        // Ends at the height where it starts, so that one cycle runs into the next without a jump.
        var wave = new Curve((0, 0), (.25f, 1), (.5f, 0), (.75f, -1), (1, 0));
        var rocking = part.Add<AssetRandomTransform>(s =>
        {
            s.CycleDuration = 5;
            (s.PosOffset, s.PosCurveY) = (new(0, .025f, 0), wave);
            (s.RotOffset, s.RotTimeDiff) = (new(3, 5, 2.5f), new(1.3f, 2.1f, .9f));
            s.RotCurveX = wave;
            s.RotCurveY = wave;
            s.RotCurveZ = wave;
            // Starts switched off; Buoyancy turns it on once water stands above the thing's
            // origin.
            s.Enabled = false;
        });
        o.Add<Buoyancy>(b => b.Rocking = rocking);
    }

    /// <summary>A weight on the other side of the wheel: it sinks as far as the lift below it rises.</summary>
    public static void Balances(SceneObject o, SceneObject part, Palette palette)
    {
        var (rope, iron) = (new MeshBuilder(), new MeshBuilder());
        rope.Block(0, .5f, 0, .025f, 2.2f, .025f, palette.Iron.Vary(.8f), .004f);
        iron.Block(0, 2.04f, 0, .15f, .28f, .22f, palette.Iron, .025f);
        var guide = o.Add("Rope", static r => r.Transform.LocalPosition = new(-.68f, 0, 0));
        guide.Add<MeshRenderer>(r => (r.Mesh, r.Material) = (rope.Build("lift rope"), Materials.Lit));
        // The weight has an object of its own below the guide, so it can slide while the rope
        // stays.
        var weight = guide.Add("Weight");
        weight.Add<MeshRenderer>(r => (r.Mesh, r.Material, r.Moves) = (iron.Build("lift weight"), Materials.Lit, true));
        // Counterweight fetches this handler from the same object and relies on its being there.
        o.Add<AssetElevatorHandler>(h => h.LiftGo = weight);
        o.Add<Counterweight>();
    }

    /// <summary>Where only models are shown there is no place around them.</summary>
    private static IReadOnlyLocationModel? PlaceAround =>
        ThornEngineBehavior<PresentationContext>.Context is { LocationInitializerManagerBehaviour: { } view }
        && view.IsLocationInitialized()
            ? view.Model
            : null;

    private sealed class Buoyancy : Component
    {
        private ILocationTileBase? _water;
        /// <summary>
        /// Tells "not looked yet" from "looked and found no water", since _water is null in both
        /// cases.
        /// </summary>
        private bool _isSettled;

        public AssetRandomTransform Rocking { get; set; } = null!;

        protected override void Update()
        {
            // The tile is looked up once, for the cell the thing is in at that moment. Its height
            // is read anew in each update, so a changing water level is followed.
            if (!_isSettled && PlaceAround is { } place)
                (_water, _isSettled) = (WaterBelow(place), true);
            // Water at .4 over a thing at .1 lifts it by .3; water below it, or none, gives 0.
            float rise = _water == null ? 0 : MathF.Max(0, _water.Transform.Position.Y - Transform.Position.Y);
            Rocking.HierarchyPositionOffset = new(0, rise, 0);
            // Goes on only when the thing has just become wet or dry, so the pose is not reset in
            // the middle of rocking.
            if (Rocking.Enabled == rise > 0)
                return;
            Rocking.Enabled = rise > 0;
            (Rocking.Transform.LocalPosition, Rocking.Transform.LocalEuler) = (default, default);
        }

        private ILocationTileBase? WaterBelow(IReadOnlyLocationModel place)
        {
            var (x, z) = Space.Cell(Transform.Position);
            var definitions = place.LocationDefinitions!;
            return place
                .GetTileSessionDataOnGridPosition(x, z)
                .Find(t => definitions.GetLocationTileDefinition(t.TileDefinitionId)?.TileType == TileTypeEnum.Water)
                ?.ReferenceToTile;
        }
    }

    private sealed class Counterweight : Component
    {
        /// <summary>
        /// The lift's height at the last move; null until the first, which lets any height pass the
        /// comparison below.
        /// </summary>
        private int? _height;

        protected override void Update()
        {
            if (PlaceAround is not { LocationDefinitions: { } definitions } place)
                return;
            var (x, z) = Space.Cell(Transform.Position);
            // The grid is checked before the tile is asked for. A cell without a lift, or a lift
            // that has not moved, leaves the weight where it is.
            if (
                !definitions.IsPositionInGrid(x, z)
                || definitions.GetTile(x, z).LifterTileId is not { } lift
                || place.GetTileSessionData(lift) is not { } now
                || now.Height == _height
            )
                return;
            // The sign is turned round: a lift defined at 0 and now at 150 gives -1.5, so the
            // weight sinks. The first move is instant, so _height may only be set afterwards.
            Get<AssetElevatorHandler>()!
                .Move_Elevator((definitions.GetLocationTileDefinition(lift)!.PositionY - now.Height) * .01f, Instant: _height == null);
            _height = now.Height;
        }
    }
}
