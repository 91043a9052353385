/*
 * Lays the spirit definitions of a running game out as cards on a canvas of its own and takes one
 * picture for each group. No popup is involved: the cards are initialised from the id alone, so
 * spirits the player does not own are shown as well.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Scenes.Demonstrations;
using Quarrymoor.Scenes.Start;
using Quarrymoor.Ui.Spirits;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Scenes.Spirits;

/// <summary>Everybody who is still down there, on a card each.</summary>
public sealed class FortySpiritsDemonstration : Demonstration
{
    protected internal override void Build(SceneObject root) { }

    protected internal override IEnumerable<Shot> Walk()
    {
        using var game = new Playing(Run);
        game.Enter();
        var spirits = game.Presentation.GameModelContext.Definitions.Get<SpiritDefinition>();
        // Eighteen fill three rows of six columns. The last group may be smaller: forty spirits
        // would make 18, 18 and 4.
        foreach (var some in spirits.Chunk(18))
        {
            var canvas = Host.Create("Spirits")
                .AddCanvas("Spirits", 99, ui =>
                {
                    ui.Fill(Tint.Of(0x5C5687), Place.Fill());
                    ui.Grid(
                        Place.Fill(24, 24, 24, 0),
                        new(SpiritPanelBehaviour.Width, SpiritPanelBehaviour.Height),
                        new(26, 28),
                        grid =>
                        {
                            foreach (var spirit in some)
                                grid.SpiritCard(Place.Fill()).Init(spirit.Id);
                        },
                        static g => g.Columns = 6
                    );
                });
            Run.Run(.2);
            yield return $"from {some[0].Name} on";
            // Without this the next group would be drawn together with the cards of this one.
            canvas.Object.Destroy();
        }
    }
}
