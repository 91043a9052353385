/*
 * Builds the kiln's wall and its two energy counters as extensions of UiBuilder. LunchCapacity and
 * LunchInHour both call Lunch, which puts icon, number, unit and an optional bar into one box and
 * returns the resource with its graph. Each caller then adds its own component to that same object
 * and hands it the pair.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Spirits;

/// <summary>Bricks, and the two numbers that the kiln is about.</summary>
internal static class KilnPieces
{
    public static Image KilnWall(this UiBuilder ui, Action<UiBuilder> content) =>
        ui.Wall("brick", Place.At(20, 152, 1192, 444), content).Tall(Place.At(16, 174, 656, 860));

    public static EnergyMaxCapacityBehaviour LunchCapacity(this UiBuilder ui)
    {
        var (resource, graph) = ui.Lunch(
            "icons/lunch",
            "KILN_IN_THE_BOX",
            Place.At(32, 16, 440, 120),
            Place.At(20, 36, 350, 130),
            hasBar: true
        );
        // OnEnable of the component writes to Resource, so the pair is set in the initialiser, as
        // part of adding it.
        return resource.Object.Add<EnergyMaxCapacityBehaviour>(c => (c.Resource, c.Graph) = (resource, graph));
    }

    public static EnergyInHourInfoBehaviour LunchInHour(this UiBuilder ui)
    {
        var (resource, graph) = ui.Lunch(
            "icons/clock",
            "FACILITY_REGENERATION_UNIT",
            Place.At(488, 16, 360, 120),
            Place.At(384, 36, 290, 130),
            hasBar: false
        );
        return resource.Object.Add<EnergyInHourInfoBehaviour>(c => (c.Resource, c.Graph) = (resource, graph));
    }

    private static (ResourceBehaviour, GraphController) Lunch(
        this UiBuilder ui,
        string icon,
        string unitKey,
        Place wide,
        Place tall,
        bool hasBar
    )
    {
        ResourceBehaviour resource = null!;
        GraphController graph = null!;
        ui.Box("Lunch", wide, box =>
        {
            Image image = null!;
            Label number = null!;
            // A line starts 112 from the left, 16 past the icon of 96, and its width is what the
            // box leaves over: in a box of 440, the bar with right 20 gets 440 - 112 - 20 = 308.
            static Place Line(float y, float height, float right = 0) =>
                new(new(0, 1), Vector2.One, new(0, 1), new(112, -y), new(-112 - right, height));
            box.Box("Stat", Place.Fill(), stat =>
            {
                image = stat.Icon(icon, Place.At(0, 14, 96, 96));
                number = stat.Label("", Styles.Huge, Line(0, 62));
            });
            var bar = hasBar ? box.Bar(Resource.Lunch.Bar, Line(62, 28, right: 20)) : null;
            // With a bar, which ends at 62 + 28 = 90, the unit stands at 92; without one it moves
            // up to 64, right under the number.
            box.Text(unitKey, Styles.Small, Line(hasBar ? 92 : 64, 28));
            graph = box.Object.Add<GraphController>(static g => g.Address = "Animations/Facility");
            resource = box.Object.Add<ResourceBehaviour>(r => (r.TextLabel, r.Image, r.BarSlider) = (number, image, bar));
        });
        resource.Tall(tall);
        return (resource, graph);
    }
}
