/*
 * Sets up a yard with its display and turns clicks into walks and digs. Update looks for a click
 * in each frame; Click finds the cell under it with CellAt, asks Way for a path and sends the
 * surveyor along it. A clicked block is kept in _target, and Update calls Dig once the surveyor is
 * no longer busy. Only that field joins the walk to the dig, so a later click can replace or clear
 * it before the dig begins.
 */
using System.Numerics;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Places;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Sound;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Location;

namespace Quarrymoor.Game;

/// <summary>
/// The gatehouse yard to walk in: a click on the ground sends the surveyor there, a click on cracked stone digs it. It runs on
/// the engine alone, before any rules of the game.
/// </summary>
public sealed class YardScene : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Of the heights that CellAt tries, a difference of .375 can be climbed and one of .75 cannot.
    /// </summary>
    private const float Stride = .4f;                             // as high as somebody steps

    private Yard _yard = null!;
    private Counter _lunch = null!, _tallies = null!;
    private Label _hint = null!;
    private int _dug, _left = 60, _coins;
    /// <summary>
    /// The block to dig on arrival; null when there is nothing to dig.
    /// </summary>
    private CrackedBlock? _target;

    protected override void OnCreate()
    {
        _yard = Object.Add<Yard>();
        Object.AddCanvas("Play", 0, Build);
        Object.Add("Music").Add<Source>(s =>
        {
            (s.Clip, s.Loop, s.Group, s.Volume) = (Host.Get<Assets>().Get<SoundClip>("act1-body"), true, SoundGroup.Music, .5f);
        }).Play();
    }

    protected override void OnStart() => Prepare().Forget();

    /// <summary>
    /// OnStart does not wait for this. The definitions must be loaded before the screen is shown
    /// and the event says that the location is there.
    /// </summary>
    private async Task Prepare()
    {
        var location = Context.GameModelContext.GetCurrentLocation()!.LocationDefinitionId;
        await Context.MainContext.LoadAndWriteAndInitLocationDefinitions(location, init: true);
        Context.ScreenManager.ShowScreen(ScreenEnum.InGame);
        TriggerEvent(new LocationInitializerManagerBehaviour.LocationPresentationInitializedEvent());
    }

    private void Build(UiBuilder ui)
    {
        ui.Row(Place.At(16, 16, 800, 56), 16, row =>
        {
            _lunch = row.Counter(Resource.Lunch, Place.At(0, 0, 0, 0), $"{_left}/60", bar: true);
            _lunch.Bar!.Value = 1;
            _tallies = row.Counter(Resource.Tallies, Place.At(0, 0, 0, 0), "0");
        });
        ui.Piece("panel-plain", Place.At(16, 96, 352, 150), p =>
        {
            p.Label("Dig the path free", Styles.Heading with { Size = 28 }, Place.At(24, 18, 304, 32));
            _hint = p.Label("Click the ground to walk, and cracked stone to dig.", Styles.Body, Place.At(24, 56, 304, 76), Align.TopLeft);
        });
        ui.Brass("Where to begin?", Place.BottomLeft(132, 28, 280, 72), Explain, "icons/talk");
    }

    private void Explain()
    {
        // Close reads both only when it is called, so it can be handed to the buttons before they
        // are filled in.
        Canvas popup = null!;
        States states = null!;
        popup = Object.AddCanvas("Maud", 10, ui =>
        {
            ui.Dim();
            ui.Part<States>("Popup", Place.Fill(), s => s.Set = StateSets.Popup, p =>
            {
                p.Object.Add<Group>();
                p.Paper(720, 420, "Maud Ferrier", paper =>
                {
                    paper.Icon("art/maud", Place.BottomLeft(8, 4, 280, 340));
                    paper.Label("Cracked stone gives way. The number is what it costs you in lunch.", Styles.Story with { Size = 32 }, Place.At(280, 80, 400, 190), Align.Left);
                    paper.Brass("Good", Place.BottomRight(40, 40, 240, 84), Close, main: true);
                }, Close);
            });
        });
        states = popup.Object.GetBelow<States>()!;
        states.Play("PopupOpen");
        Host.Get<Sounds>().Play("popup-open", .6f);

        void Close()
        {
            states.Play("PopupClose");
            Host.Get<Sounds>().Play("popup-close", .6f);
            popup.Object.Destroy(.15);
        }
    }

    protected override void Update()
    {
        var input = Host.Get<InputState>();
        // A click on a button must not send the surveyor off as well.
        if (input.Pressed() && !Host.Get<InterfaceInput>().OverInterface) Click(input.Position);
        if (_target is { } block && !_yard.Surveyor.Busy) Dig(block);
    }

    // ---- walking and digging

    private void Click(Vector2 point)
    {
        if (CellAt(point) is not { } cell) return;
        // Set anew for each cell that is found: free ground gives null, which calls off a dig that
        // has not begun.
        _target = _yard.Ground.Block(cell.X, cell.Z);
        var start = Space.Cell(_yard.Surveyor.Transform.Position);
        var way = Way(start, cell, beside: _target != null);
        if (way == null)
        {
            _target = null;
            Host.Get<Sounds>().Play("refusal", .5f);
            return;
        }
        // An empty way means that the surveyor stands there already; a target is then dug without
        // a walk.
        if (way.Count > 0) _yard.Surveyor.Walk(way.Select(c => _yard.Ground.On(c.X, c.Z)));
        Mark(cell);
    }

    /// <summary>The cell that is seen there: the highest ground first.</summary>
    private (int X, int Z)? CellAt(Vector2 point)
    {
        // High ground hides what lies behind it, so it is tried first. A height counts only if the
        // cell found there really ends at it: a block on ground of height 0 has its top at .75 and
        // is found at the second try.
        foreach (float height in new[] { 1.5f, .75f, .375f, 0 })
        {
            if (_yard.Surroundings.Camera.PointAt(point, height) is not { } at) continue;
            var cell = Space.Cell(at);
            float top = HeightOf(cell) + (_yard.Ground.Block(cell.X, cell.Z) != null ? .75f : 0);
            if (_yard.Ground.Terrain[cell.X, cell.Z].Cover != Cover.None && MathF.Abs(top - height) < .05f) return cell;
        }
        return null;
    }

    private float HeightOf((int X, int Z) cell) => _yard.Ground.Terrain[cell.X, cell.Z].Height;

    /// <summary>Cell by cell; none when there is no way.</summary>
    private List<(int X, int Z)>? Way((int X, int Z) from, (int X, int Z) to, bool beside)
    {
        // Holds for each cell the one it was reached from, and so also which cells have been seen.
        // The search spreads evenly, so the first hit has the fewest steps.
        var before = new Dictionary<(int X, int Z), (int X, int Z)> { [from] = from };
        var next = new Queue<(int X, int Z)>([from]);
        while (next.TryDequeue(out var at))
        {
            // On level ground, from (2, 2) to a block at (4, 2), the way is just (3, 2); without
            // beside it would go on to (4, 2). The heights are those of the ground, without the
            // block.
            bool there = beside ? Math.Abs(at.X - to.X) + Math.Abs(at.Z - to.Z) == 1 && MathF.Abs(HeightOf(at) - HeightOf(to)) < Stride : at == to;
            if (there)
            {
                var way = new List<(int X, int Z)>();
                for (; at != from; at = before[at]) way.Add(at);
                way.Reverse();
                return way;
            }
            foreach (var (dx, dz) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
            {
                (int X, int Z) step = (at.X + dx, at.Z + dz);
                // TryAdd comes last, so that a cell too steep from here stays unseen and may still
                // be reached from another side.
                if (!_yard.Ground.IsFree(step.X, step.Z) || MathF.Abs(HeightOf(step) - HeightOf(at)) > Stride || !before.TryAdd(step, at)) continue;
                next.Enqueue(step);
            }
        }
        return null;
    }

    private void Mark((int X, int Z) cell)
    {
        var mark = CellMark.Show(Object, _yard.Ground.On(cell.X, cell.Z) + new Vector3(0, _target != null ? .78f : 0, 0));
        mark.Transform.LocalScale = new(.6f);
        mark.Transform.ScaleTo(1, .15f).Ease(Ease.OutBack).Done(() => mark.Transform.ScaleTo(0, .3f).Delay(.25f).Done(() => mark.Destroy()));
        Host.Get<Sounds>().Play("step", .5f);
    }

    private void Dig(CrackedBlock block)
    {
        // Cleared first, or Update would dig the same block again once the surveyor is free.
        _target = null;
        int price = block.Hard ? 9 : 3;
        _yard.Surveyor.Dig(block, () =>
        {
            Host.Get<Sounds>().Play("dig");
            Host.Get<Sounds>().Play("stone-breaks", .8f);
            _dug++;
            // The arguments are evaluated from left to right: with 60 left and a price of 3, it
            // counts from 60 to 57, and _left is 57 at once.
            Host.Animate(_left, _left -= price, .25f, v => _lunch.Text = $"{(int)MathF.Round(v)}/60");
            _lunch.Bar!.ValueTo(_left / 60f, .25f);
            Host.Animate(_coins, _coins += price, .25f, v => _tallies.Text = Styles.Thousands((int)MathF.Round(v))).Delay(.3f);
            _hint.Text = _dug < 3 ? $"Stones dug: {_dug}. There are more." : "Maud has counted. She always does.";
        });
    }
}
