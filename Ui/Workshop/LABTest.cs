/*
 * Tries out LayoutAnimatorPooled by hand. OnStart builds a scrolling grid, gives it to the
 * animator with a recipe for one element, and fills LabDatas; the grid starts empty, and the keys
 * read in Update bring the data in and out. DataIndex is the place in LabDatas that the keys for
 * single elements share.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Text;
using Quarrymoor.World.Interface.Lists;

namespace Quarrymoor.Ui.Workshop;

public sealed class LABData
{
    public string Text { get; set; } = "This is LABData";
}

/// <summary>Shows all that it has been given, so that one sees when it is used again.</summary>
public sealed class LabElementTest : Component, ILayoutElementInitiator<LABData>
{
    private Label MainText { get; set; } = null!;

    protected override void OnCreate() =>
        MainText = new UiBuilder(Object).Label("", DebugPieces.Dark, Place.Fill(6, 0, 6, 0), Align.Center);

    /// <summary>
    /// Appends instead of replacing: an element that shows N1 and is used again for N3 reads "N1
    /// N3".
    /// </summary>
    public void Init(LABData jobData) => MainText.Text = $"{MainText.Text} {jobData.Text}";
}

/// <summary>Tries out the animated list: A and S add and remove one, D and F all, Q and W go on and back, E sets the whole list.</summary>
public sealed class LABTest : Component
{
    public List<LABData> LabDatas { get; } = [];
    public int DataIndex { get; set; }
    /// <summary>
    /// Read once in OnStart, so later changes add nothing; 100 gives N0 to N99.
    /// </summary>
    public int GeneratedData { get; set; } = 100;
    public LayoutAnimatorPooled<LabElementTest, LABData> LayoutAnimator { get; private set; } = null!;

    protected override void OnStart()
    {
        Grid content = null!;
        // Grid and animator have to agree on this size. Five columns of 120 with four gaps of 8
        // take 5 * 120 + 4 * 8 = 632 in width.
        var size = new Vector2(120, 40);
        new UiBuilder(Object).Scroll(Place.Fill(12), list => content = list.Object.Add<Grid>(g =>
            {
                g.Cell = size;
                g.Spacing = new(8);
                g.Columns = 5;
                g.FitsWidth = true;
                g.FitsHeight = true;
            }));
        LayoutAnimator = new(
            content,
            size,
            static ui =>
            {
                ui.Object.Add<Group>();
                ui.Object.Add<States>(static s => s.Set = StateSets.Card);
                ui.Object.Add<Image>();
                return ui.Object.Add<LabElementTest>();
            },
            stopAtAnimations: true,
            cullTolerance: 0
        );
        for (int i = 0; i < GeneratedData; i++)
            LabDatas.Add(new() { Text = $"N{i}" });
    }

    protected override void Update()
    {
        if (Host.Get<InterfaceInput>().Selected?.Get<TextField>() is { Focused: true })
            return; // somebody writes
        bool Pressed(Key key) => Host.Get<InputState>().Pressed(key);
        if (Pressed(Key.A))
            LayoutAnimator.AddInstance(LabDatas[DataIndex], LayoutPlacement.Back);
        if (Pressed(Key.S))
            LayoutAnimator.RemoveInstance(LabDatas[DataIndex]);
        if (Pressed(Key.D))
            LayoutAnimator.RemoveAllInstances();
        if (Pressed(Key.F))
            foreach (var item in LabDatas)
                LayoutAnimator.AddInstance(item, LayoutPlacement.Back);
        // Q steps first and then adds, W removes first and then steps back, so they undo each
        // other: from 0, Q adds N1 and stands at 1, W removes N1 and stands at 0. A and S leave
        // the index alone.
        if (Pressed(Key.Q))
            LayoutAnimator.AddInstance(LabDatas[++DataIndex], LayoutPlacement.Back);
        if (Pressed(Key.W))
            LayoutAnimator.RemoveInstance(LabDatas[DataIndex--]);
        if (Pressed(Key.E))
            LayoutAnimator.SetInstances(LabDatas, playFadeInAnimation: true);
    }
}
