/*
 * Builds a small location from strings and plays it without a screen, standing in itself for
 * stage, popups, markers, backend and log. The constructor turns the map into table rows, lets a
 * script add to them, and enters the location with every tile and actor given a watched object.
 * Tests then queue actions through Tap, Drag, TalkTo or Do, and nothing more of them is played
 * until Run or Rest steps the QueueManager. Commands, animations and popups all land in the one
 * list Told, so their order can be compared; Read hands it over and empties it.
 */
using System.Text.Json;
using Quarrymoor.Model;
using Quarrymoor.Model.Actions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Location.Definitions;
using Quarrymoor.Model.Location.Kinds;
using Quarrymoor.Model.Location.Lasers;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.Model.Values;
using Quarrymoor.Places;
using Quarrymoor.Rules.Location;
using Xunit;
using InteractionAtTheEnd = Quarrymoor.Model.Actions.ActorActionMove.InteractionAtTheEnd;

namespace Quarrymoor.Rules.Actions;

/// <summary>
/// A few drawn cells that are played in stepped time by somebody who taps. '.' floor, '#' wall, 'x' a stone for two energy, '$' chest,
/// 'D' door, 'K' locked door, 'V' lever, 'S' sign, 'E' way out, 'L' ladder up its right side, 'B' barrier that can be shut on its right
/// side,
/// 'a' trigger area, 'p' something to pick up, 'P' premium chest, 'T' a stone that turns, 'O' a stone to push and pull for two energy a
/// cell, 's' yellow light that
/// goes up the map, 'm' a mirror that turns, 'f' glass to push that makes yellow light green, 't' a lamp that waits for yellow light, 'v' a
/// valve
/// with two positions, 'w' water that it takes away in the second, 'l' a lift, '@' the player, 'M' Maud. Heights are drawn too, in fifths
/// of a cell. Things are called by their sign and cell: x3x1.
/// </summary>
public sealed class Stretch
    : ILocationStage,
        ILocationPopups,
        ILocationMarkers,
        ILocationControls,
        ILocationVision,
        INetworkCommandProcessor,
        ILogSink
{
    /// <summary>
    /// A sixteenth has an exact binary form, so adding up frames brings no rounding: Run(1.5f) is
    /// 24 updates, not 23 or 25.
    /// </summary>
    public const float Frame = 1 / 16f;
    private static readonly LocationId Id = new("stretch");

    private readonly Moor _moor;
    private readonly LocationRows _rows;
    private readonly LocationDefinitionsList _definitions;
    /// <summary>
    /// Holds the callback of the open popup and is null while none is open. Open sets it,
    /// ClosePopup and BeginAnew clear it, and IsSpeechOpen is answered from it.
    /// </summary>
    private Action? _closePopup;

    /// <param name="script">adds triggers and actions before anybody comes</param>
    /// <param name="content">the folder with the game's tables; null: those of the tests</param>
    /// <param name="isBackend">it only follows what the game does</param>
    public Stretch(
        string[] map,
        string[]? heights = null,
        Action<LocationRows>? script = null,
        string? content = null,
        bool isBackend = false
    )
    {
        // Comes first so that whatever is logged while the tables load already reaches Complaints,
        // which exists by now because property initializers run before the constructor's body.
        Log.Use(this);
        _moor = new(content: content, isBackend: isBackend);
        _rows = Draw(map, heights);
        // The script has to change the rows here, after drawing and before the definitions are
        // made from them.
        script?.Invoke(_rows);
        _definitions = new(_rows);
        // The processor and the QueueManager must be in place before Enter, which sends the player
        // into the location and initializes the queues with it.
        _moor.Model.InjectNetworkProcessor(this);
        QueueManager = new(this);
        Location = Enter(LocationFirstState.Create(_definitions));
    }

    /// <summary>
    /// Used for the first visit and for BeginAnew alike. The model must know the state before the
    /// current location can be asked for, and the queues get that location before its tiles and
    /// actors get their bodies.
    /// </summary>
    private IReadOnlyLocationModel Enter(LocationSessionData state)
    {
        _moor.Model.SetEditorLocationInputDataAndMovePlayer(new(Id.Id, _definitions, state));
        var location = _moor.Model.GetCurrentLocation()!;
        QueueManager.InitializeLocation(location);
        // Each tile is shown by an unseen object at its world position, wrapped so that what it is
        // told to show is noted in Told under the tile's id, such as "x4x0 Dig". Actors are
        // wrapped the same way below, placed on the tile they are currently on.
        foreach (var tile in state.Tiles!)
            tile.ReferenceToTile = Watched.Of<ILocationTileBase>(
                new UnseenObject(location, tile.TileDefinitionId, location.GetPositionWorld(tile.TileDefinitionId)),
                tile.TileDefinitionId.Id,
                Told
            );
        foreach (var actor in state.Actors!)
            actor.ReferenceToActorInstance = Watched.Of<ILocationActorObject>(
                new UnseenObject(location, actor.LocationActorDefinitionId, location.GetPositionWorld(actor.CurrentActiveTileDefinitionId)),
                actor.LocationActorDefinitionId.Id,
                Told
            );
        return location;
    }

    /// <summary>The program ends, and begins anew with what a side has stored.</summary>
    public void BeginAnew(Stretch stored)
    {
        // The popup of the ended run is dropped without calling its callback, since that belongs
        // to actions of the location left behind.
        _closePopup = null;
        var player = new InitialData();
        // Every record goes through JSON under its runtime type, so the new run gets fresh objects
        // and only what serialization keeps. A value that is not stored is therefore missing here,
        // as it would be after a real restart.
        foreach (var (name, record) in stored.Model.GetPlayerData())
            player[name] = JsonSerializer.Deserialize(
                JsonSerializer.Serialize(record, record.GetType(), Json.Options),
                record.GetType(),
                Json.Options
            )!;
        // Written to text before the player's data is loaded and the location replaced, so it
        // keeps the old state even when a stretch is begun anew from itself.
        string place = Json.Write(stored.Location.SessionData);
        _moor.Model.LoadPlayerData(player);
        // The session is renewed against this stretch's own definitions; the map is not drawn
        // again and the script is not run a second time. Enter then gives tiles and actors new
        // bodies.
        Location = Enter(LocationFirstState.Renew(Json.Read<LocationSessionData>(place)!, _definitions));
    }

    public IReadOnlyLocationModel Location { get; private set; }
    public QueueManager QueueManager { get; }
    public GameModelContext Model => _moor.Model;
    IGameModelContext ILocationStage.GameModelContext => _moor.Model;

    /// <summary>What went to the backend and what was seen, in order, since it was last read.</summary>
    public List<string> Told { get; } = [];
    public List<string> Complaints { get; } = [];
    public int Steps { get; private set; }

    public int Amount(MaterialIdEnum material) => _moor.Amount(material);

    /// <summary>
    /// Emptying the list means each call gives only what came since the last one, joined by commas,
    /// or "" when nothing did. Entries that a test doesn't care about have to be read away first.
    /// </summary>
    public string Read()
    {
        string told = string.Join(", ", Told);
        Told.Clear();
        return told;
    }

    // ---- time

    public void Run(float seconds)
    {
        // Part of a frame counts as a whole one: .25f gives 4 updates, .1f gives 2, and zero or
        // less gives none.
        for (float t = 0; t < seconds; t += Frame)
            QueueManager.Update(Frame);
    }

    /// <summary>Until the player has nothing more to do.</summary>
    public Stretch Rest()
    {
        // The queue is looked at before the first update, so with nothing to do no time passes.
        // The limit of 2000 frames is 125 seconds of play; a queue that never empties then fails
        // the test instead of hanging it.
        for (int frames = 0; !QueueManager.PlayerActionQueue.IsEmpty(); frames++)
        {
            Assert.True(frames < 2000, "The player never comes to an end.");
            QueueManager.Update(Frame);
        }
        return this;
    }

    // ---- somebody who taps

    public IReadOnlyActorModel Actor(string id) => Location.GetActorModelReadOnly(new(id))!;

    public IReadOnlyActorModel Player => Actor("player");
    public ILocationActorObject Body => QueueManager.GetActor(Player);
    public ILocationActorComponent Hands => Body.GetLevelComponentActor();
    public ILocationObjectComponentMovable Feet => Body.GetLevelComponentMovable();
    public string At => At_("player");

    /// <summary>
    /// Tells where the body is on the grid, as "x z", and not where the model has the actor; the
    /// two differ while somebody walks. The pattern "is var p" matches whatever it gets and is
    /// there to name the position within one expression.
    /// </summary>
    public string At_(string actor) =>
        QueueManager.GetActor(Actor(actor)).GetLevelComponentMovable().GetTilePosition() is var p ? $"{p.X} {p.Z}" : "";

    /// <summary>
    /// Made anew at each use, so that actions get the current Location, which BeginAnew replaces.
    /// Parameters kept from before would still point to the old one.
    /// </summary>
    public ActionBase.Parameters With => new(this, Location);

    /// <summary>
    /// The height comes from the pathfinding model, so callers give only x and z, also on maps with
    /// drawn heights.
    /// </summary>
    public GridPosition Cell(int x, int z) => new(x, Location.PathfindingModel.GetGridHeight(x, z), z);

    /// <summary>
    /// Queues what a tap leads to: the walk, the use of the thing if it has one, and a turn to the
    /// camera. It only starts the queue; a test goes on with Run or Rest.
    /// </summary>
    public Stretch Tap(int x, int z)
    {
        // Things are told apart by the first letter of their id. Those listed here are passed
        // over, so a tap on their cell finds what else lies there or nothing. Floor, whose ids
        // begin with g, passes the filter but has no use below, and so leads to a plain walk.
        var thing = Location
            .GetTileSessionDataOnGridPosition(x, z)
            .Find(t => t.TileDefinitionId.Id[0] is not ('#' or 'L' or 'B' or 'a' or 'w' or 'v' or 'l'));
        var tile = thing == null ? null : QueueManager.GetTile(thing.TileDefinitionId);
        // An empty cell gives null and falls to the last case, as do things that are only walked
        // to, such as 'E' or 'O'. The other cases match only when a thing was found, which is why
        // tile cannot have been skipped there.
        ActionBase? use = thing?.TileDefinitionId.Id[0] switch
        {
            'x' => new ActorActionDig(With, tile!.GetLevelComponentDiggable(), Hands, Feet, isRemote: false),
            'p' => new ActorActionPickUp(With, tile!.GetLevelComponentPickUp(), Hands, Feet),
            '$' or 'P' => new ActorActionOpen(With, tile!.GetLevelComponentOpenable(), Hands, Feet),
            'D' or 'K' or 'V' => new ActorActionInteract(With, tile!.GetLevelComponentInteractable(), Hands, Feet),
            'S' => new ActorActionSignRead(With, tile!.GetLevelComponentReadable(), Hands),
            'T' or 'm' => TurnOf(thing.TileDefinitionId.Id),
            _ => null,
        };
        // With a use to follow, the walk is told to end in an interaction; without one it is an
        // ordinary walk to the cell.
        Do([
            Walk(x, z, use == null ? InteractionAtTheEnd.No : InteractionAtTheEnd.Interact),
            .. use == null ? Array.Empty<ActionBase>() : [use],
            new ActorActionTurnToCamera(With, Feet, 1),
        ]);
        return this;
    }

    /// <summary>Stands before a stone already and takes hold of it.</summary>
    public LocationLockedDraggableData Hold(string stone)
    {
        // No step is played between starting the queue and reading the hands, so the caller gets
        // what they hold at that very moment. There is no walk either: the player must already
        // stand where the stone can be taken.
        Do(new ActorActionDragStart(With, QueueManager.GetTile(new(stone)), Player, Hands, Feet, skipSendToServerCommand: false));
        return Hands.DraggableData!;
    }

    public ActorActionRotate TurnOf(string thing)
    {
        var tile = QueueManager.GetTile(new(thing));
        return new(With, Hands, tile.GetLevelComponentMovable(), tile.GetLevelComponentRotatable(), new(thing));
    }

    /// <summary>As a tap on a marked cell does it.</summary>
    public Stretch Drag(int x, int z)
    {
        // Needs a stone in hand, so Hold comes first. Do can't be used here, because it clears the
        // queue and puts a DragEnd in front, which would let go of the stone before it is moved.
        // What is held is remembered now, so both actions speak of the same stone.
        var held = Hands.DraggableData!;
        QueueManager.PlayerActionQueue.AddToActionQueue(new ActorActionDrag(With, Player, Hands, Feet, held, Cell(x, z)));
        QueueManager.PlayerActionQueue.AddToActionQueue(new ActorActionDragEnd(With, Hands, held.Draggable, held.Rotatable));
        QueueManager.PlayerActionQueue.Start();
        return this;
    }

    /// <summary>What the screen does after every change: light runs anew, and lamps burn or go out.</summary>
    public Stretch Shine()
    {
        // Beams are traced from the location as it is now, and the scripts are told only if
        // LightLamps answers true. One frame is played afterwards in either case.
        if (LaserBeams.LightLamps(Location, LaserBeams.Trace(Location), GameModelContext.CommandProcessorType.Server))
            QueueManager.TellScripts();
        Run(Frame);
        return this;
    }

    public Stretch TalkTo(string id)
    {
        var partner = Actor(id);
        // The goal is the tile the model has the partner on, not where their body is at the
        // moment, so somebody still walking is met where they are going.
        var at = Location.GetPositionGrid(partner.SessionData.CurrentActiveTileDefinitionId);
        Do([
            Walk(at.X, at.Z, InteractionAtTheEnd.Interact, partner),
            new ActorActionTalkCheck(With, partner),
            new ActorActionTalk(
                With,
                Player,
                Hands,
                QueueManager.GetActor(partner),
                partner,
                executedByPlayer: true,
                skipStartCommand: false
            ),
        ]);
        return this;
    }

    public ActorActionMove Walk(int x, int z, InteractionAtTheEnd end = InteractionAtTheEnd.No, IReadOnlyActorModel? partner = null) =>
        new(With, Player, Hands, Feet, Cell(x, z), end, wasExecutedFromAction: false, isLockControl: false) { Partner = partner };

    public void Do(params ActionBase[] actions)
    {
        // A new wish replaces the old: what was queued is cleared, a held stone is let go, and
        // only then come the new actions. DragEnd is queued even with empty hands and then gets
        // null for both parts.
        QueueManager.PlayerActionQueue.ClearQueue(false);
        QueueManager.PlayerActionQueue.AddToActionQueue(
            new ActorActionDragEnd(With, Hands, Hands.DraggableData?.Draggable, Hands.DraggableData?.Rotatable)
        );
        foreach (var action in actions)
            QueueManager.PlayerActionQueue.AddToActionQueue(action);
        QueueManager.PlayerActionQueue.Start();
    }

    public void ClosePopup()
    {
        var close = _closePopup;
        // Cleared before the callback runs, because that may open the next popup at once; clearing
        // afterwards would lose the new callback. Call this only while a popup is open, otherwise
        // there is nothing to invoke and it throws.
        _closePopup = null;
        close!();
    }

    // ---- what is shown

    ILocationPopups ILocationStage.Popups => this;
    ILocationMarkers ILocationStage.Markers => this;
    ILocationControls ILocationStage.Controls => this;
    ILocationVision ILocationStage.Vision => this;

    void ILocationVision.SetLight(ActionPayloadUnlit light) => Told.Add($"light {light.AmbientColor}");

    void ILocationStage.ChangeSound(ActionSoundPayload change) => Told.Add($"sound {change.ActionSoundType}");

    /// <summary>
    /// One-shot sounds are counted, not written to Told, so that lists of expected events don't
    /// depend on how many were heard on the way.
    /// </summary>
    void ILocationStage.PlayOneShot(string sound, ISceneTransform at) => Steps++;

    /// <summary>
    /// True for an open sign as well, since signs and speeches share the one callback.
    /// </summary>
    bool ILocationPopups.IsSpeechOpen => _closePopup != null;

    void ILocationPopups.OpenSpeech(
        IReadOnlyLocationModel location,
        IReadOnlyActorModel talkTo,
        bool executedByPlayer,
        bool isResumed,
        Action onClosed
    ) => Open("speech", onClosed);

    void ILocationPopups.OpenSign(LocationTileDefinition sign, Action onClosed) => Open($"sign {sign.LocaKey}", onClosed);

    void ILocationPopups.OpenOutOfEnergy(LocationId locationId) => Told.Add("out of energy");

    void ILocationPopups.ShowLoading() => Told.Add("loading");

    void ILocationMarkers.ShowSpeechBubble(IReadOnlyActorModel actor, bool executedByPlayer) => Told.Add("bubble");

    void ILocationMarkers.ShowLoot(System.Numerics.Vector3 at, ItemVO item) => Told.Add($"loot {item.Amount}");

    void ILocationMarkers.ShowNoWay(System.Numerics.Vector3 at) => Told.Add($"no way to {at.X} {at.Z}");

    void ILocationMarkers.ShowLocked(ILocationTileBase thing) => Told.Add($"{thing.GetTileId().Id} is locked");

    void ILocationMarkers.ShowInTheWay(ILocationTileBase thing) => Told.Add($"{thing.GetTileId().Id} is in the way");

    void ILocationMarkers.ShowRequirement(ISceneTransform over, RewardVO price) => Told.Add($"needs {price.All[0].Value}");

    /// <summary>
    /// Each path replaces the last instead of going to Told. A mark is written as cell and yaw, so
    /// "3,0:90 4,0:90" is two cells, both facing 90 degrees.
    /// </summary>
    void ILocationMarkers.ShowPath(IReadOnlyList<PathMark> path) =>
        Path = string.Join(' ', path.Select(m => $"{m.Position.X},{m.Position.Z}:{m.Yaw}"));

    void ILocationControls.ChangeTechnicalLockUI(bool locked) => Told.Add(locked ? "locked" : "unlocked");

    /// <summary>
    /// Only the command's name is kept. Nothing is sent, and input and output are left untouched,
    /// so a test sees which commands went out and in what order, but not their contents.
    /// </summary>
    void INetworkCommandProcessor.Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
        Told.Add(attribute.CommandName!);

    void INetworkCommandProcessor.Note(IEventLog happened) => Notes.Add(happened);

    public List<IEventLog> Notes { get; } = [];

    void ILogSink.Write(LogType type, string text)
    {
        // Plain messages are dropped; every other log type counts as a complaint, and tests end by
        // asserting that there are none.
        if (type != LogType.Log)
            Complaints.Add(text);
    }

    public string? Path { get; private set; }

    private void Open(string popup, Action onClosed)
    {
        Told.Add(popup);
        _closePopup = onClosed;
    }

    // ---- drawing

    private static LocationRows Draw(string[] map, string[]? heights)
    {
        // The first string sets the width for all, so no row of the map or of the heights may be
        // shorter.
        var rows = new LocationRows
        {
            Location = new()
            {
                IdRaw = Id.Id,
                SizeX = map[0].Length,
                SizeZ = map.Length,
            },
        };
        // The player needs a start tile, and g0x0 exists on any map because each cell gets a
        // floor. Where they really begin is the location's start position, set at '@'.
        rows.Actors.Add(
            new()
            {
                IdRaw = "player",
                TypeString = "player",
                StartTileIdRaw = "g0x0",
            }
        );
        for (int z = 0; z < map.Length; z++)
        for (int x = 0; x < map[0].Length; x++)
        {
            // The last string is z = 0, so a map reads like a plan with z growing upwards: in
            // ["M.#..", "@...."] the player is at 0,0 and Maud at 0,1.
            var (sign, at) = (map[^(z + 1)][x], $"{x}x{z}");
            // One cell of height is 100, so a fifth is 20: the digit 7 gives 140, which is 1.4
            // cells.
            int height = heights == null ? 0 : (heights[^(z + 1)][x] - '0') * 20;
            // Every cell gets a floor, also under walls and things, so a cell with a sign usually
            // holds two tiles at the same height. The 'a' sign adds no tile of its own and only
            // puts this floor into the area.
            rows.Tiles.Add(Tile($"g{at}", TileTypeEnum.Walkable));
            if (sign == '@')
                (rows.Location.StartPositionX, rows.Location.StartPositionZ) = (x, z);
            else if (sign == 'M')
            {
                // Her id is fixed, so a map can have only one 'M'. She begins in the state
                // "welcome"; "bubble" has the same speech but is marked as a bubble, and a test
                // has to switch to it.
                rows.Actors.Add(
                    new()
                    {
                        IdRaw = "maud",
                        TypeString = "ghost",
                        StartTileIdRaw = $"g{at}",
                        IsActive = true,
                        DefaultStateId = "welcome",
                    }
                );
                rows.ActorStates.Add(
                    new()
                    {
                        IdRaw = "welcome",
                        ActorIdRaw = "maud",
                        PayloadJson = """{"ActorStateSpeeches":[{"LocaId":"A"}]}""",
                    }
                );
                rows.ActorStates.Add(
                    new()
                    {
                        IdRaw = "bubble",
                        ActorIdRaw = "maud",
                        IsBubble = true,
                        PayloadJson = """{"ActorStateSpeeches":[{"LocaId":"A"}]}""",
                    }
                );
            }
            else if (sign == 'a')
                rows.TriggerAreaTiles.Add(new() { TileIdRaw = $"g{at}", TriggerAreaIdRaw = "area" });
            else if (sign != '.')
                rows.Tiles.Add(Thing(sign, Tile($"{sign}{at}", TypeOf(sign))));

            // Takes x, z and height from the cell being drawn, so the floor and the thing on it
            // cannot come apart.
            LocationTileDefinition Tile(string id, TileTypeEnum type) =>
                new()
                {
                    IdRaw = id,
                    LocationIdRaw = Id.Id,
                    TileTypeRaw = (int)type,
                    PositionX = x,
                    PositionY = height,
                    PositionZ = z,
                };
        }
        // Done after the whole map is drawn, as the valve may stand in a later cell than its
        // water. All water hangs on the first valve found, and a map with 'w' but no 'v' fails
        // here.
        foreach (var water in rows.Tiles)
            if (water.TileType == TileTypeEnum.Water)
                water.WaterValveTileIdRaw = rows.Tiles.Find(static t => t.TileType == TileTypeEnum.WaterValve)!.IdRaw;
        return rows;
    }

    /// <summary>
    /// The signs '.', '@', 'M' and 'a' are dealt with in Draw and never come here. Any other
    /// unknown sign throws, so a slip in a map shows at once and not as a missing thing.
    /// </summary>
    private static TileTypeEnum TypeOf(char sign) =>
        sign switch
        {
            '#' => TileTypeEnum.Blocker,
            'x' => TileTypeEnum.DestroyableTile,
            '$' => TileTypeEnum.Chest,
            'D' or 'K' => TileTypeEnum.Door,
            'V' => TileTypeEnum.Lever,
            'S' => TileTypeEnum.Sign,
            'E' => TileTypeEnum.Entrance,
            'L' => TileTypeEnum.Ladder,
            'p' => TileTypeEnum.Pickup,
            'P' => TileTypeEnum.PremiumChest,
            'T' or 'O' => TileTypeEnum.Draggable,
            's' => TileTypeEnum.LaserSource,
            'm' => TileTypeEnum.LaserMirror,
            'f' => TileTypeEnum.LaserFilter,
            't' => TileTypeEnum.LaserTarget,
            'w' => TileTypeEnum.Water,
            'v' => TileTypeEnum.WaterValve,
            'l' => TileTypeEnum.Lifter,
            'B' => TileTypeEnum.LinearBlocker,
            _ => throw new ArgumentOutOfRangeException(nameof(sign), sign, null),
        };

    private static LocationTileDefinition Thing(char sign, LocationTileDefinition tile)
    {
        // Things that are not in this list start out disabled. A new sign has to be added here if
        // it should be enabled from the beginning.
        tile.IsEnabled = sign is '#' or 'L' or 'E' or 'B' or 's';
        (tile.Draggable, tile.Rotatable) = (sign is 'O' or 'f', sign is 'T' or 'm');
        if (sign is 's' or 't')
            tile.LaserFrontColorId = (int)LaserColorId.COLOR_YELLOW;
        if (sign == 'f')
            (tile.LaserFromColorIdsRaw, tile.LaserToColorIdsRaw) = ("[2]", "[4]");
        if (sign is 'x' or 'O')
            tile.DefinedInteractionPriceRaw = "[2]";
        // Two positions, 1 and 2, with one water height for each: 1 at first, then 0. It fits the
        // 'w' below, which can be walked on only in position 2.
        if (sign == 'v')
            (tile.WaterValveInitialPosition, tile.WaterValveLastPosition, tile.WaterHeightsRaw) = (1, 2, "[1,0]");
        if (sign == 'w')
            tile.WaterValveWalkablePositionsRaw = "[2]";
        // The unlock price is all that sets 'K' apart from 'D'; both are doors by type.
        if (sign == 'K')
            tile.DefinedUnlockPriceRaw = "[20]";
        // Asked of the kind and not of the sign, so every movable thing gets a rotation. Only 'T'
        // begins turned to the left.
        if (tile.Kind is MovableKind)
            tile.InitialRotationRaw = sign == 'T' ? "left" : "front";
        if (sign == 'S')
            tile.LocaKey = "SIGN";
        if (sign == 'E')
            tile.TargetLocationIdRaw = TestContent.Yard;
        // A barrier is open on all four sides until a test shuts one, while a ladder can be passed
        // only on its right.
        tile.IsWalkableFront = sign == 'B';
        tile.IsWalkableBack = sign == 'B';
        tile.IsWalkableLeft = sign == 'B';
        tile.IsWalkableRight = sign is 'L' or 'B';
        return tile;
    }
}
