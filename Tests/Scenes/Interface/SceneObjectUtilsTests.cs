/*
 * Checks helpers for the scene tree, for rectangles, for the object pool and for material values.
 * The tests build small trees below the root of a headless host and ask the helpers at once,
 * without running frames, so results have to be right within the call.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World;
using Xunit;

namespace Quarrymoor.Scenes.Interface;

public sealed class SceneObjectUtilsTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private SceneObject Root => _run.Host.Root;

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Paths come depth first, parents before their children and without the start itself. Yard
    /// does not lie below C, so its path relative to C falls back to the full one.
    /// </summary>
    [Fact]
    public void ThingsAreNamedFromTheTopAndFromEachOther()
    {
        SceneObject a = null!,
            c = null!;
        var yard = Root.Add("Yard", y =>
        {
            a = y.Add("A", o => c = o.Add("C"));
            y.Add("B");
        });
        var paths = new List<string>();
        yard.Transform.GetAllChildrenPaths(paths);
        Assert.Equal(["A", "A/C", "B"], paths);
        Assert.Equal(
            ("/Yard/A/C", "/A/C", "/Yard"),
            (c.Transform.GetPath(), c.Transform.GetRelativePath(yard.Transform), yard.Transform.GetRelativePath(c.Transform))
        );
        // With A off, B at index 1 is the first active child; C has no children and gives -1.
        a.Active = false;
        Assert.Equal((1, -1), (yard.Transform.GetFirstActiveChildIndex(), c.Transform.GetFirstActiveChildIndex()));
    }

    [Fact]
    public void OneRectangleIsLaidOnAnother()
    {
        RectTransform from = null!,
            to = null!;
        Root.AddCanvas("Canvas", 0, ui =>
        {
            from = ui.Box("From", Place.At(100, 60, 80, 40));
            ui.Box("Other", Place.TopRight(10, 20, 300, 300), other => to = other.Box("To", Place.BottomLeft(5, 5, 20, 90)));
        });
        // The two boxes have different parents, anchors and sizes, so equal coordinates would not
        // lay them on each other. The helper returns the position in the terms of the target's own
        // anchor, and the centres meet.
        to.AnchoredPosition = TransformExtensions.FromToUiRect(from, to);
        Assert.Equal(0, Vector2.Distance(from.Center, to.Center), .01f);
    }

    /// <summary>
    /// Counts the calls of the pool, so that a second return of the same leaf shows.
    /// </summary>
    private sealed class Leaf : Component, IPoolable
    {
        public int Taken,
            Returned;

        public void OnRetrieveFromPool() => Taken++;

        public void OnReturnToPool() => Returned++;
    }

    /// <summary>Also when it is given back twice, and when one of them went with its scene.</summary>
    [Fact]
    public void WhatWasPutAsideIsUsedAgain()
    {
        static Leaf Template(SceneObject parent) => parent.Add("Leaf").Add<Leaf>();
        var pool = _run.Host.Get<ObjectPool>();
        var (first, second) = (pool.RetrieveInstanceFromPool(Root, Template), pool.RetrieveInstanceFromPool(Root, Template));
        // The repeated leaf counts once and null is passed over.
        pool.ReturnInstancesToPool([first, first, second, null], Template);
        Assert.False(first.Object.ActiveInTree);
        second.Object.DestroyNow();
        // Second was destroyed while it lay in the pool, so first must come out, and after it a
        // new leaf.
        Assert.Same(first, pool.RetrieveInstanceFromPool(Root, Template));
        Assert.True(first.Object.ActiveInTree);
        // Taken is 1 after two retrievals: the first one made the leaf, and being made does not
        // count as coming from the pool.
        Assert.Equal((1, 1), (first.Taken, first.Returned));
        Assert.NotSame(first, pool.RetrieveInstanceFromPool(Root, Template));
    }

    [Fact]
    public void MaterialsKeepWhatTheyDoNotKnow()
    {
        var stone = new Material("stone");
        stone.Set("wet", .5f);
        // A null among the materials is passed over. The stone has no value called gold, so
        // setting it adds nothing, and reading it gives the fallback of 7.
        MaterialUtils.SetMaterialValue([stone, null], "wet", 1);
        MaterialUtils.SetMaterialValue(stone, "gold", 1);
        Assert.Equal((1, 7), (MaterialUtils.GetMaterialValue(stone, "wet", 0), MaterialUtils.GetMaterialValue(stone, "gold", 7)));
    }
}
