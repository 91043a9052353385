/*
 * Checks when an island on the map becomes known and what its sign then does. The constructor
 * plays a location on a headless host; the test puts two stub islands into the host's MapIslands
 * and builds a canvas with IslandSigns on it. A visit switches the signs off and on, and the
 * outcome is read from the islands' Known flags and the commands in _play.Sent.
 */
using System.Numerics;
using Quarrymoor.Art;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Quests;
using Quarrymoor.Places;
using Quarrymoor.Scenes.Location;
using Quarrymoor.Ui.Map;
using Quarrymoor.World.Map;
using Xunit;

namespace Quarrymoor.Scenes.Hud;

public sealed class IslandSignTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly LocationPlay _play;

    public IslandSignTests()
    {
        ArtCatalogue.AddTo(_run.Host, TestContent.Folder);
        _play = new LocationPlay(_run.Host.Create("Test"), TestContent.Yard);
        _play.HearOut(_run);
    }

    public void Dispose() => _run.Dispose();

    private sealed class Island : Component, IMapIsland
    {
        public string Asset { get; init; } = "";
        public bool Known { get; set; }
        public bool HasPlayer { get; set; }
        public Vector3 Sign => Transform.Position;
    }

    [Fact]
    public void APlaceComesOutOfItsCloudWhenItsQuestHasOpened()
    {
        var (steps, house) = (_run.Host.Create("Steps").Add(new Island { Asset = "steps" }),
            _run.Host.Create("House").Add(new Island { Asset = "countinghouse" }));
        _run.Host.Get<MapIslands>().All.AddRange([steps, house]);
        SceneObject map = null!;
        _run.Host.Create("Map").AddCanvas("Map", 0, ui => ui.Box("Signs", Place.Fill(), s => (map = s.Object).Add<IslandSigns>()));
        void Visit()
        {
            // The signs are active from the moment the canvas is built, so they must go off before
            // they can come on again for a new visit.
            map.Active = false;
            map.Active = true;
            _run.Run(1.2);
        }
        Visit();
        Assert.False(steps.Known);

        ((QuestsModel)_play.Model.QuestsModelReadOnly).CreateQuest(new(1), createFinished: true, addToModel: true);
        Visit();
        // This visit finds the island already known, and the list below must still hold a single
        // unlock.
        Visit();
        Assert.Equal((true, false), (steps.Known, house.Known));
        Assert.Equal(["MapIsland:Unlock"], _play.Sent.FindAll(c => c == "MapIsland:Unlock"));
        _run.Tap("Heather Steps");
        Assert.Contains("Location:Visit", _play.Sent);
    }
}
