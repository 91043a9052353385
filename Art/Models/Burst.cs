/*
 * Play throws the pieces of a cracked stone and a handful of chips away from a blow, and adds dust
 * and a flash at the same place. Pieces and chips both go through Fly, which shows a mesh and
 * gives it a Flying component; from then on that component moves the object frame by frame and
 * destroys it when its life is over. Flash keeps its own age, draws itself facing the camera and
 * goes the same way.
 */
using System.Numerics;
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.Art.Models;

/// <summary>What happens when stone gives way: its pieces fly, chips bounce, dust rolls, and for a blink there is light.</summary>
public static class Burst
{
    private static readonly ParticleRecipe Dust = new()
    {
        Burst = 9, Loop = false, Life = (.6f, .8f), Speed = (.5f, .96f), Spread = 85, Drag = 2, Size = (.5f, .8f), Box = new(.6f, .1f, .6f),
        SizeOverLife = new Curve((0, .4f), (1, 1)), ColorOverLife = new Gradient((0, Tint.Of(0xF4E4D0, .55f)), (1, Tint.Of(0xE4D4CC, 0))),
    };

    /// <summary>
    /// The height of away is dropped, so it only gives a direction over the ground; the upward
    /// speed is drawn by chance for each piece.
    /// </summary>
    public static void Play(SceneObject at, CrackedStone stone, Palette palette, bool hard, Vector3 away)
    {
        var random = at.Host.Random;
        var outward = Space.Normalize(away with { Y = 0 });
        float Between(float low, float high) => low + (high - low) * random.NextSingle();
        foreach (var piece in stone.Pieces)
        {
            var side = Space.Normalize(piece.Center with { Y = 0 });
            // A piece leaves to its own side of the stone, bent towards away, which weighs more (1
            // against .7). The size given here has no effect, since Fly uses it for chips alone.
            Fly(at, piece.Mesh, piece.Center, Space.Normalize(side * .7f + outward) * Between(1.3f, 2.4f) + Vector3.UnitY * Between(1.3f, 3.4f), 11, Between(.42f, .5f), .35f, 400);
        }
        // One mesh serves all 46 chips of a call; they differ by scale, speed and spin.
        var chip = Chip(hard ? palette.Hard : palette.Soft);
        for (int i = 0; i < 46; i++)
        {
            float turn = random.NextSingle() * MathF.Tau;
            // The circle is pushed by half of outward, so more chips go that way. Over the ground
            // they make 1 to 2.3 a second.
            var way = Space.Normalize(new Vector3(MathF.Cos(turn), 0, MathF.Sin(turn)) + outward * .5f) * Between(2, 4.6f) * .5f + Vector3.UnitY * Between(1.6f, 5.2f);
            Fly(at, chip, new Vector3(Between(-.3f, .3f), Between(.1f, .7f), Between(-.3f, .3f)), way, 12, Between(.55f, .8f), Between(.03f, .09f), 600);
        }
        at.Add("Dust", o => { o.Transform.LocalPosition = new(0, .1f, 0); o.Add<Particles>(p => p.Recipe = Dust); });
        at.Add("Flash", o => { o.Transform.LocalPosition = -outward * .4f + new Vector3(0, .5f, 0); o.Add<Flash>(); });
    }

    private static void Fly(SceneObject at, Mesh mesh, Vector3 from, Vector3 speed, float gravity, float life, float size, float turn)
    {
        var renderer = Yard.Show(at, "Piece", mesh, from, moves: true);
        // The name of the mesh decides: a chip is scaled to its size, a piece of the stone keeps
        // scale 1. Chip must therefore build under this same name. Size and Turn are given to Add
        // because OnCreate reads them.
        renderer.Object.Add<Flying>(f => (f.Speed, f.Gravity, f.Life, f.Size, f.Turn) = (speed, gravity, life, mesh.Name == "chip" ? size : 1, turn));
    }

    private static Mesh Chip(Tone tone)
    {
        var b = new MeshBuilder();
        b.Ball(default, new(1, .8f, 1.1f), tone, 5, 3);
        return b.Build("chip");
    }
}

/// <summary>A piece on its way: falls, bounces once, shrinks in its last third and is gone.</summary>
public sealed class Flying : Component
{
    private float _age;
    private Vector3 _axis;

    public Vector3 Speed { get; set; }
    public float Gravity { get; set; }
    public float Life { get; set; }
    public float Size { get; set; } = 1;
    /// <summary>Degrees a second at most.</summary>
    public float Turn { get; set; }

    protected override void OnCreate()
    {
        // Each part lies between -Turn and Turn, so the spin has a random direction as well as a
        // random speed.
        _axis = new Vector3(Host.Random.NextSingle() - .5f, Host.Random.NextSingle() - .5f, Host.Random.NextSingle() - .5f) * 2 * Turn;
        Transform.LocalScale = new(Size);
    }

    protected override void Update()
    {
        float t = Host.Clock.Delta;
        if ((_age += t) >= Life) { Object.Destroy(); return; }
        Speed -= new Vector3(0, Gravity * t, 0);
        var at = Transform.LocalPosition + Speed * t;
        // Only a falling piece is turned back; one that is already rising is left alone. It keeps
        // .6 of its way and .35 of its fall: down at 4 becomes up at 1.4.
        if (at.Y < .04f && Speed.Y < 0) { at.Y = .04f; Speed = new Vector3(Speed.X * .6f, -Speed.Y * .35f, Speed.Z * .6f); }
        Transform.LocalPosition = at;
        Transform.LocalRotation = Space.Turn(_axis * t) * Transform.LocalRotation;
        // Full size until two thirds of the life are over, then evenly down to 0: with a life of
        // .6 s it shrinks from .4 s on.
        Transform.LocalScale = new(Size * Math.Clamp((1 - _age / Life) * 3, 0, 1));
    }
}

/// <summary>A star of light, for .2 s.</summary>
public sealed class Flash : Component, ILoose
{
    private float _age;

    protected override void OnEnable() => Host.Get<Renderers>().Add(this);
    protected override void OnDisable() => Host.Get<Renderers>().Remove(this);
    protected override void Update() { if ((_age += Host.Clock.Delta) > .2f) Object.Destroy(); }

    public void Draw(ILoosePainter painter, Camera camera)
    {
        // In its .2 s the light fades from 1 to 0 while the star grows from .5 to .9.
        float strength = 1 - _age / .2f, size = .5f + _age * 2;
        Vector3 at = Transform.Position, right = camera.Transform.Right, up = camera.Transform.Up;
        var color = new Vector4(1, .93f, .75f, 0) * strength;
        painter.Quad(at - (right + up) * size * .5f, at + (right - up) * size * .5f, at + (right + up) * size * .5f, at + (up - right) * size * .5f, color, color, true);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + .3f);
            // Long and short rays take turns. The last two corners of each quad are the same
            // point, so a ray ends in a tip.
            var ray = (right * cos + up * sin) * size * (i % 2 == 0 ? 1 : .55f);
            var side = (up * cos - right * sin) * .05f;
            painter.Quad(at - side, at + side, at + ray, at + ray, color, color * .2f, false);
        }
    }
}
