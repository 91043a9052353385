/*
 * Measures frames of the engine and the layout of text, both without a window. Build fills two
 * hosts, one with plain components and one with moving boxes and a camera, and each frame
 * benchmark runs the same host on and on in steps of 1/60 second. TextBenchmarks stands alone and
 * needs no host.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Benchmarks.Engine;

/// <summary>Frames without drawing. Budget: the richest quiet frame in 1 ms, and no bytes in any steady one.</summary>
public class FrameBenchmarks
{
    /// <summary>
    /// Has no Update of its own, so it shows what a component costs that has nothing to do.
    /// </summary>
    private sealed class Idle : Component;

    private sealed class Busy : Component
    {
        public int Count;

        protected override void Update() => Count++;
    }

    private sealed class Mover : Component
    {
        /// <summary>
        /// The place follows the clock, so it changes from frame to frame, and the Body beneath has
        /// to follow.
        /// </summary>
        protected override void Update() => Transform.LocalPosition = new(MathF.Sin((float)Host.Clock.Time), 0, 0);
    }

    private Host _components = null!,
        _moving = null!;
    private Camera _camera = null!;
    private float _sum;

    [GlobalSetup]
    public void Build()
    {
        _components = new Host();
        for (int i = 0; i < 10_000; i++)
        {
            var o = _components.Create($"{i}");
            // One in four: 2,500 are Busy and 7,500 Idle.
            if (i % 4 == 0)
                o.Add<Busy>();
            else
                o.Add<Idle>();
        }
        _moving = new Host();
        _camera = _moving.Create("Camera").Add<Camera>();
        var mesh = Mesh.Box("Box", Vector4.One);
        for (int i = 0; i < 1000; i++)
            _moving.Create($"{i}", null, o =>
            {
                o.Add<Mover>();
                o.Add("Body").Add<MeshRenderer>(r => (r.Mesh, r.Moves) = (mesh, true));
            });
    }

    [Benchmark]
    public void TenThousandComponentsAQuarterBusy() => _components.RunFrame(1 / 60.0);

    /// <summary>With the places of all of them asked for, as who draws does.</summary>
    [Benchmark]
    public float AThousandMovingObjects()
    {
        _moving.RunFrame(1 / 60.0);
        // Asked for after the frame, so that the moved places have to be worked out; the sum is
        // returned so that the reads can't be optimised away.
        foreach (var renderer in _moving.Get<Renderers>().All)
            _sum += renderer.Bounds.Center.X + renderer.Transform.Matrix.M41;
        return _sum;
    }
}

/// <summary>A full page of text, laid out anew.</summary>
public class TextBenchmarks
{
    /// <summary>
    /// 25 times 83 characters make 2,075, tags included.
    /// </summary>
    private static readonly string Page = string.Concat(
        Enumerable.Repeat("The moor keeps what the quarry lost, and <b>gives it back</b> one stone at a time. ", 25)
    );
    private static readonly TextStyle Style = new(Face.Medium, 24, Vector4.One);
    private readonly TextLayout _layout = new();

    [Benchmark]
    public int LayOutAPage()
    {
        _layout.Set(Page, Style, new(900, 1000), Align.TopLeft, true);
        return _layout.Count;
    }
}
