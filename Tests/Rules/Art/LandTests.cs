/*
 * Lays a floor of four by three cells on one Land and checks the meshes that come of it. Stepping
 * the host lets the land react to things put down or removed, and the light is then read from the
 * alpha of the vertex colours.
 */
using Quarrymoor.Art.Models;
using Quarrymoor.Art.Models.Ground;
using Quarrymoor.Art.Models.Things;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Xunit;

namespace Quarrymoor.Rules.Art;

/// <summary>Ground whose cells are placed one by one, as a location does it, each on an object that may be turned.</summary>
public sealed class LandTests : IDisposable
{
    private readonly HeadlessHost _run = new();
    private readonly SceneObject _land;

    public LandTests()
    {
        foreach (var template in Catalogue.Templates())
            _run.Host.Get<Assets>().Add(template);
        _land = _run.Host.Get<Assets>().Make<Land>("terraces/land", _run.Host.Root).Object;
        for (int x = 1; x <= 4; x++)
        for (int z = 1; z <= 3; z++)
            Put("Floor/floor", x, z);
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Each object is turned by 90 degrees per x, so neighbours lie differently and a mistake with
    /// rotation shows. The name holds the cell, and Ground finds the floor by it.
    /// </summary>
    private SceneObject Put(string name, int x, int z) => _land.Add($"{name} {x}, {z}", o =>
        {
            (o.Transform.LocalPosition, o.Transform.LocalEuler) = (new(x, 0, z), new(0, 90 * x, 0));
            _run.Host.Get<Assets>().Find<Template>($"terraces/{name}")!.Build(o);
        });

    private Mesh Ground(int x, int z) => _land.Child($"Floor/floor {x}, {z}")!.AllBelow<MeshRenderer>().Single().Mesh!;

    /// <summary>How much sky the top of a cell sees.</summary>
    private float Light(int x, int z) =>
        Ground(x, z).Vertices.Where(v => v.Normal.Y > .9f && MathF.Abs(v.Position.Y) < .01f).Average(v => v.Color.W);

    [Theory]
    [InlineData("Wall/wall"), InlineData("Tile/softblock"), InlineData("Furniture/table")]
    public void WhatStandsBesideACellTakesItsLightAndGivesItBack(string name)
    {
        _run.Step();
        float free = Light(2, 2),
            far = Light(4, 2);
        var thing = Put(name, 2, 3);
        // A wall takes the place of the floor in its cell, while the other things stand on it.
        if (name == "Wall/wall")
            _land.Child("Floor/floor 2, 3")!.Destroy();
        _run.Step(8);
        Assert.True(Light(2, 2) < free - .01f, $"{Light(2, 2)} is no darker than {free}");
        // Cell 4,2 is two cells away from the thing, so its light must not change at all.
        Assert.Equal(far, Light(4, 2));
        // A cracked block has to give the light back when it is broken, not only when its object
        // is gone.
        if (thing.GetBelow<CrackedBlock>() is { } block)
            block.Break(default);
        else
            thing.Destroy();
        _run.Step(8);
        Assert.Equal(free, Light(2, 2), .03f);
    }

    [Fact]
    public void EachCellLiesWhereItWasPut()
    {
        _run.Step();
        var renderer = _land.Child("Floor/floor 3, 2")!.AllBelow<MeshRenderer>().Single();
        // The mesh's middle is taken through the renderer's transform, so the turn of 270 degrees
        // at x = 3 is part of what is checked.
        var middle = renderer.Transform.PointOut(renderer.Mesh!.Center);
        Assert.Equal(3, middle.X, .1f);
        Assert.Equal(2, middle.Z, .1f);
    }
}
