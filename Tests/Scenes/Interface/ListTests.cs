using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.World.Interface.Lists;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

/// <summary>Lists that animate and snap, on cards that show a word.</summary>
public sealed class ListTests : IDisposable
{
    private sealed class Card : Component, ILayoutElementInitiator<string>
    {
        public string Word { get; private set; } = "";
        public void Init(string word) => Word = word;
    }

    private static readonly Vector2 Size = new(100);

    private readonly HeadlessHost _run = new();
    private ScrollView _view = null!;
    private Stack _content = null!;

    public void Dispose() => _run.Dispose();

    /// <summary>A window of four cards, one below the other.</summary>
    private LayoutAnimatorPooled<Card, string> MakeList(float tolerance = 1)
    {
        _run.Host.Root.AddCanvas("page", 0, ui =>
            _view = ui.Scroll(Place.At(0, 0, 100, 400), list =>
            _content = list.Object.Add<Stack>(s => (s.Vertical, s.FitsWidth, s.FitsHeight) = (true, true, true))));
        return new(_content, Size, ui =>
        {
            ui.Object.Add<Group>();
            ui.Object.Add<States>(s => s.Set = StateSets.Card);
            return ui.Object.Add<Card>();
        }, stopAtAnimations: true, tolerance);
    }

    private string Seen(LayoutAnimatorPooled<Card, string> list) =>
        string.Join(' ', list.VisualParent.AllBelow<Card>().Where(c => c.Object.Active).OrderByDescending(c =>
        MathF.Round(c.Transform.Position.Y)).Select(c => c.Word));

    [Fact]
    public void ElementsComeGlideAndGo()
    {
        var list = MakeList();
        list.SetInstances(["a", "b", "c"], playFadeInAnimation: true);
        Assert.False(list.IsEmpty());
        _run.Step(3);
        Assert.True(list.IsAnyAnimationActive());
        Assert.False(_view.Object.Get<Group>()!.Interactable);
        _run.Run(1);
        Assert.Equal("a b c", Seen(list));
        Assert.True(_view.Object.Get<Group>()!.Interactable);

        list.AddInstance("d", LayoutPlacement.Front);
        list.AddInstance("a", LayoutPlacement.Back);                       // is there: only moves
        list.AddInstance("e", LayoutPlacement.Back);
        list.RemoveInstance("e");                                          // never seen
        _run.Run(2);
        Assert.Equal("d b c a", Seen(list));
        int made = list.VisualParent.Children.Count;
        list.SetInstances(["c", "a", "f"], playFadeInAnimation: false);
        _run.Run(2);
        Assert.Equal("c a f", Seen(list));
        Assert.InRange(list.VisualParent.Children.Count, made, made + 1);              // whoever left is used again
        list.RemoveAllInstances();
        _run.Step(2);
        Assert.True(list.IsEmpty());
    }

    /// <summary>Of many only those in the window are made, and while it is dragged each sits exactly on its place.</summary>
    [Fact]
    public void AThousandItemsNeedAFewElements()
    {
        var list = MakeList();
        list.SetInstances(Enumerable.Range(0, 1000).Select(i => $"{i}"), playFadeInAnimation: false);
        _run.Step(4);
        Assert.InRange(list.VisualParent.Children.Count, 4, 7);
        _view.Position = new(0, .5f);
        _run.Run(1);
        Assert.Contains("500", Seen(list));
        Assert.DoesNotContain(" 3 ", Seen(list));
        Assert.InRange(list.VisualParent.Children.Count, 4, 14);
        _run.Devices.Position = new(50, 600);
        _run.Devices.Hold(Engine.Input.PointerButton.Left, true);
        _run.Step();
        _run.Devices.Position = new(50, 640);
        _run.Step(3);
        var card = list.VisualParent.AllBelow<Card>().First(c => c.Word == "500");
        Assert.Equal(list.DataMap.First(d => d.Value == "500").Key.Transform.Position, card.Transform.Position);
    }

    [Theory]
    [InlineData(ScrollDirection.LeftToRight, -130, 1), InlineData(ScrollDirection.LeftToRight, -30, 0),
        InlineData(ScrollDirection.LeftToRight, -900, 2)]
    [InlineData(ScrollDirection.TopToBottom, 120, 1)]
    public void AListComesToRestAtTheNearestPage(ScrollDirection direction, float draggedTo, int page)
    {
        var heard = new List<int>();
        SnapPageToScroll snap = null!;
        bool across = direction == ScrollDirection.LeftToRight;
        _run.Host.Root.AddCanvas("page", 0, ui =>
        {
            _view = ui.Scroll(Place.At(0, 0, 200, 200), list =>
                { for (int i = 0; i < 3; i++) list.Box($"{i}", Place.At(across ? i * 200 : 0, across ? 0 : i * 200, 200, 200)); },
                horizontal: across);
            snap = _view.Object.Add<SnapPageToScroll>(s => s.ScrollDirection = direction);
        });
        _run.Step(2);
        Assert.Equal((3, across ? new Vector2(600, 200) : new(200, 600)), (snap.PagesCount, _view.Content.Size));
        snap.SetOnPositionChangedHandler(heard.Add);
        var from = new Vector2(100, 620);
        _run.Drag(from, from + (across ? new Vector2(draggedTo * 1.12f, 0) : new(0, draggedTo * 1.12f)));
        _run.Run(2);
        Assert.Equal(page, snap.GetTargetIndex());
        float at = across ? -_view.Content.AnchoredPosition.X : _view.Content.AnchoredPosition.Y;
        Assert.Equal(page * 200, at, .2f);
        Assert.Equal(page, heard[^1]);
        snap.MoveToNext();
        snap.MoveToNext();
        snap.MoveToNext();
        Assert.Equal(2, snap.GetTargetIndex());
    }
}
