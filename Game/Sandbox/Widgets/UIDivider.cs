/*
 * Keeps a row of marks in step with DivideNum and spreads them over the width of MainWidget.
 * SetDividers does the work and has to be called again after a change of the number or the width.
 * Marks beyond the number are hidden for later use, and only a larger surplus is destroyed.
 */
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Game.Sandbox.Widgets;

/// <summary>The marks below a slider, evenly over its width. A few spare ones are kept.</summary>
public sealed class UIDivider : Component
{
    public Stack? CurrentLayoutGroup { get; set; }
    public RectTransform? MainWidget { get; set; }

    /// <summary>Makes one mark.</summary>
    public Func<SceneObject, RectTransform>? RefDivider { get; set; }
    public int DivideNum { get; set; }
    public int DivideTempNum { get; set; } = 3;
    public List<RectTransform> DividerList { get; } = [];

    public void Init() { }

    public void SetDividers()
    {
        if (RefDivider == null)
            return;
        // Goes from the end, so that removing a mark does not shift those still to be looked at.
        for (int i = DividerList.Count - 1; i > DivideNum + DivideTempNum; i--)
        {
            DividerList[i].Object.Destroy();
            DividerList.RemoveAt(i);
        }
        while (DividerList.Count < DivideNum)
            DividerList.Add(RefDivider(Object));
        for (int i = 0; i < DividerList.Count; i++)
            DividerList[i].Object.Active = i < DivideNum;
        if (MainWidget == null || CurrentLayoutGroup == null || DividerList.Count == 0)
            return;
        // The width left over by the marks is shared among the gaps, one fewer than the marks: 310
        // wide with 11 marks of 10 gives (310 - 110) / 10 = 20. A single mark has no gap, and 0
        // avoids a division by zero. The first mark's width stands for the others.
        CurrentLayoutGroup.Spacing = DivideNum > 1 ? (MainWidget.Width - DividerList[0].Width * DivideNum) / (DivideNum - 1) : 0;
        CurrentLayoutGroup.Ask();
    }
}
