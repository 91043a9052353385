/*
 * Yields a sentence for each fault it finds in the labels below an object. FaultsBelow takes the
 * labels that are seen, has Measure turn them into window coordinates, drops those scrolled out of
 * a mask or covered by another picture, and checks the rest first one by one, then in pairs. It is
 * an iterator, so the scene is looked at only while the result is being enumerated, and it must
 * already be laid out by then.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Spirits;
using Group = Quarrymoor.Engine.Interface.Group;

namespace Quarrymoor.Scenes.Popups;

/// <summary>Looks whether everything that is written somewhere can be read: in its box, in the window, apart, and translated.</summary>
internal static partial class Writing
{
    /// <summary>Its capitals are 12 pixels high.</summary>
    private const float SmallestOnButtons = 19.5f;

    /// <summary>
    /// Low and High are the smallest and largest corner of the letters themselves in the window,
    /// not of the box around them.
    /// </summary>
    private readonly record struct Written(Label Label, Vector2 Low, Vector2 High)
    {
        public string Text => Label.Text.ReplaceLineEndings(" ");
    }

    public static IEnumerable<string> FaultsBelow(SceneObject root)
    {
        var window = root.Host.Get<Application>().Size;
        var all = root.AllBelow<Label>().FindAll(IsSeen).ConvertAll(Measure).FindAll(w => IsInMasks(w) && !IsCovered(w));
        foreach (var one in all)
        {
            // Bounds are counted from the low corner of the box, so they compare directly with its
            // size: in a box 40 wide, letters that end at 42 are a fault, at 41 not yet. Only the
            // height is compared, not where the text stands in it.
            var (text, size) = (one.Label.Layout.Bounds, one.Label.Rect.Size);
            if (text.Low.X < -1 || text.High.X > size.X + 1 || text.High.Y - text.Low.Y > size.Y + 6)
                yield return $"\"{one.Text}\" leaves its box: {text.High - text.Low} in {size}";
            if (one.Low.X < 0 || one.Low.Y < 0 || one.High.X > window.X || one.High.Y > window.Y)
                yield return $"\"{one.Text}\" leaves the window";
            if (one.Label.Layout.Size < SmallestOnButtons && IsOnButton(one.Label.Object))
                yield return $"\"{one.Text}\" is too small on its button: {one.Label.Layout.Size}";
            if (Key().IsMatch(one.Label.Text))
                yield return $"{one.Text} has no text in this language";
        }
        // k stays below i, so a pair is reported once and no label is compared with itself.
        for (int i = 0; i < all.Count; i++)
        for (int k = 0; k < i; k++)
            if (Touch(all[i], all[k]))
                yield return $"\"{all[k].Text}\" and \"{all[i].Text}\" lie over each other";
    }

    private static bool IsOnButton(SceneObject label)
    {
        // A label counts as on a button only if it is, or lies below, the content of a control;
        // one hung beside that content does not.
        for (var at = label; at != null; at = at.Parent)
            if (at.Parent?.Get<Control>() is { Content: { } content } && content.Object == at)
                return true;
        return false;
    }

    private static bool IsSeen(Label label)
    {
        if (label.Object.GetAbove<AnimatedSpiritLayerBehaviour>() != null)
            return false; // it flies over everything
        if (!label.Enabled || label.Count == 0 || label.Shown == 0 || label.Style.Color.W * label.Alpha < .05f)
            return false;
        // Groups are looked at singly and not multiplied: two nested ones at .2 still leave the
        // label seen.
        for (var at = label.Object; at != null; at = at.Parent)
            if (at.Get<Group>() is { Enabled: true, Alpha: < .05f })
                return false;
        return true;
    }

    private static Written Measure(Label label)
    {
        // The way from the pivot to the low corner: a box of 120 by 30 with its pivot in the
        // middle gives (-60, -15).
        var corner = -label.Rect.Size * label.Rect.Pivot;
        var (a, b) = (label.Rect.Out(corner + label.Layout.Bounds.Low), label.Rect.Out(corner + label.Layout.Bounds.High));
        // Sorted again, because a turned or mirrored box can swap which corner is the lower one.
        return new(label, Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>What is scrolled away is not read now.</summary>
    private static bool IsInMasks(in Written written)
    {
        // The middle decides, so a line cut by the edge of a mask still counts while its middle is
        // inside.
        var middle = (written.Low + written.High) / 2;
        for (var at = written.Label.Object; at != null; at = at.Parent)
            if (at.Get<Mask>() is { Enabled: true } mask && !mask.Area.Has(middle))
                return false;
        return true;
    }

    /// <summary>A page may lie on another one.</summary>
    private static bool IsCovered(in Written written)
    {
        var label = written.Label.Object;
        var top = label
            .Host.Get<InterfaceInput>()
            .HitsAt((written.Low + written.High) / 2)
            .FirstOrDefault(static o => o.Get<Image>() is { Enabled: true, Picture: not null, Alpha: > .5f });
        // A picture the label itself stands on is its own background and covers nothing.
        for (var at = label; at != null; at = at.Parent)
            if (at == top)
                return false;
        return top != null;
    }

    /// <summary>Lines have air above and below their letters.</summary>
    private static bool Touch(in Written a, in Written b)
    {
        // Negative where the two are apart. Two labels of size 20 must share more than 5 pixels in
        // height and 2 in width to touch.
        var shared = Vector2.Min(a.High, b.High) - Vector2.Max(a.Low, b.Low);
        return shared.X > 2 && shared.Y > .25f * MathF.Min(a.Label.Layout.Size, b.Label.Layout.Size);
    }

    /// <summary>
    /// Matches TAKE_IT and GUI121, but neither a single word in capitals nor 3/20.
    /// </summary>
    [GeneratedRegex("^([A-Z0-9]+(_[A-Z0-9]+)+|GUI[0-9]+)$")]
    private static partial Regex Key();
}
