/*
 * Puts five figures and a stone in a row and plays their moves at chosen instants. BuildStage
 * fills a list whose order is the numbering that Walk uses: 0 changes clothes, 1 walks, 2 digs at
 * the stone, 3 pulls a lever and 4 refuses. Walk starts the moves, runs up to the instant of the
 * blow, breaks the stone and then checks that finished moves fall back to Idle.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Art.Models.People;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Idle, walk, dig; a hat and a held thing on their pins; two colourings of one outfit.</summary>
public sealed class CharacterDemonstration : Demonstration3D
{
    private static readonly Outfit Other = Moor.Surveyor with
    {
        Cloth = Tone.Of(Tint.Of(0x7A9A4C)),
        Second = Tone.Of(Tint.Of(0x5C78B4)),
        Hair = Tone.Of(Tint.Of(0xE0B060)),
        Skin = Tone.Of(Tint.Of(0x9C6848)),
    };
    private readonly List<Figure> _people = [];
    private CrackedBlock _block = null!;

    protected override void BuildStage(SceneObject root)
    {
        Floor(5);
        Being[] beings =
        [
            Moor.Surveyor.Make(),
            Moor.Surveyor.Make(),
            Moor.Surveyor.Make(),
            Other.Make(),
            (Other with { Hat = 1, LeftHand = 1, RightHand = -1, Tail = 0 }).Make(),
        ];
        // Places them 1.6 apart, from -3.2 to 3.2. The callbacks share the loop's single i, so
        // they must run at once, inside Add; later they would read 5.
        for (int i = 0; i < beings.Length; i++)
            root.Add($"Person {i}", o =>
            {
                (o.Transform.LocalPosition, o.Transform.LocalEuler) = (
                    new(i * 1.6f - 3.2f, 0, 0),
                    new(
                        0,
                        i is 1 or 2 ? 90
                            : i is 0 or 4 ? 40
                            : 165,
                        0
                    )
                );
                _people.Add(o.Add<Figure>(f => f.Being = beings[i]));
            });
        root.Add("Stone", o =>
        {
            // Between figure 2 at 0 and figure 3 at 1.6, on the side to which the digger is
            // turned.
            o.Transform.LocalPosition = new(.95f, 0, 0);
            _block = o.Add<CrackedBlock>(b => b.Stone = new CrackedStone(Palette.Act1, 3, false));
        });
    }

    private States Does(int who) => _people[who].Get<States>()!;

    protected internal override IEnumerable<Shot> Walk()
    {
        View(11, 30, 0, new(0, .6f, 0));
        Does(1)["Speed"] = 1;
        Does(1).Play("Walk");
        Does(2).Play("Dig");
        Run.Run(.25);
        yield return "lifted";
        // With the .25 already run, it stops exactly at Blow, so stone and tool meet in the next
        // picture.
        Run.Run(PeopleMoves.Blow - .25);
        _block.Break(_people[2].Transform.Position);
        Run.Run(.06);
        yield return new Shot("struck").Differs();
        Run.Run(.5);
        Assert.Equal("Idle", Does(2).CurrentName);
        // Walking ends through the speed, not through Play: .2 seconds later figure 1 must be
        // Idle.
        Does(1)["Speed"] = 0;
        Does(3).Play("Lever");
        Does(4).Play("CannotInteract");
        Run.Run(.2);
        Assert.Equal("Idle", Does(1).CurrentName);
        // the lamp hangs where the hand is, whatever the arm does
        Assert.InRange(Vector3.Distance(_people[4]["HandLeft"].Position, _people[4]["ArmLeft"].PointOut(new(0, -.245f, .02f))), 0, .001f);
        yield return new Shot("lever and no").Differs();
        _people[0].Wear((Other with { Tail = 1 }).Make());
        yield return new Shot("other clothes").Differs();
    }
}
