/*
 * Runs a cloud of short-lived squares from a recipe. Play readies the array and emits the burst;
 * Update then calls Advance once a frame, which emits what the rate owes, ages and moves the
 * living and drops the dead. Draw only reads the result and hands one quad per particle to the
 * painter. The living fill the first _count places of _all, and all methods keep to that. Places
 * and speeds are in the world, so moving the object affects only particles emitted afterwards.
 */
using System.Numerics;

namespace Quarrymoor.Engine.Rendering;

/// <summary>What a cloud of particles does; the same recipe serves many of them.</summary>
public sealed record ParticleRecipe
{
    /// <summary>New ones a second, and at once when it begins.</summary>
    public float Rate { get; init; }
    public int Burst { get; init; }
    public (float Low, float High) Life { get; init; } = (1, 1);
    public (float Low, float High) Speed { get; init; } = (1, 2);

    /// <summary>Degrees around up.</summary>
    public float Spread { get; init; } = 60;
    public float Gravity { get; init; }
    /// <summary>
    /// Speed shrinks by e^(-Drag * t), so the loss does not depend on the frame rate: with 1, about
    /// 37% is left after a second.
    /// </summary>
    public float Drag { get; init; }

    /// <summary>Where they begin, around the object.</summary>
    public Vector3 Box { get; init; }
    public (float Low, float High) Size { get; init; } = (.1f, .2f);
    /// <summary>
    /// Read at age divided by life, so its keys run from 0 to 1, whatever the life in seconds;
    /// ColorOverLife likewise.
    /// </summary>
    public Curve SizeOverLife { get; init; } = 1f;
    public Gradient ColorOverLife { get; init; } = Vector4.One;
    public bool Adds { get; init; }
    public bool Soft { get; init; } = true;
    public bool Loop { get; init; } = true;

    /// <summary>How long new ones come when it does not loop.</summary>
    public float Duration { get; init; } = 1;

    /// <summary>Begins as if it had run for its longest life.</summary>
    public bool WarmStart { get; init; }
    public bool PlayAtStart { get; init; } = true;
    /// <summary>
    /// The length of the array. While it is full, Emit drops new particles rather than replacing
    /// old ones.
    /// </summary>
    public int Most { get; init; } = 200;
}

/// <summary>Small soft squares that face the view, reckoned on the processor.</summary>
public sealed class Particles : Component, ILoose
{
    private struct One
    {
        public Vector3 Place,
            Speed;
        public float Age,
            Life,
            Size;
    }

    private One[] _all = [];
    private int _count;
    /// <summary>
    /// The fraction of a particle that the rate has earned but not yet emitted, carried from frame
    /// to frame.
    /// </summary>
    private float _owed,
        _time;
    private bool _playing;

    public ParticleRecipe Recipe { get; set; } = new();
    /// <summary>
    /// Stays true after Stop until the last particle has died, so that Update goes on moving them.
    /// </summary>
    public bool IsPlaying => _playing || _count > 0;
    public int Count => _count;

    protected override void OnEnable()
    {
        Host.Get<Renderers>().Add(this);
        if (Recipe.PlayAtStart)
            Play();
    }

    protected override void OnDisable()
    {
        Host.Get<Renderers>().Remove(this);
        Clear();
    }

    public void Play()
    {
        if (_all.Length != Recipe.Most)
            _all = new One[Recipe.Most];
        _playing = true;
        _time = 0;
        _owed = 0;
        for (int i = 0; i < Recipe.Burst; i++)
            Emit();
        // Runs the first stretch in small steps at once; this also uses up Duration where the
        // recipe does not loop.
        if (Recipe.WarmStart)
            for (float t = 0; t < Recipe.Life.High; t += .05f)
                Advance(.05f);
    }

    /// <summary>Puts it somewhere and begins anew.</summary>
    public void PlayAt(Vector3 point)
    {
        // The move comes first, because Play may emit at once and Emit reads the place from
        // Transform.
        Transform.Position = point;
        Play();
    }

    /// <summary>No new ones come; the living go on.</summary>
    public void Stop() => _playing = false;

    public void Clear() => (_count, _playing) = (0, false);

    protected override void Update()
    {
        if (IsPlaying)
            Advance(Host.Clock.Delta);
    }

    private void Advance(float t)
    {
        _time += t;
        if (_playing && !Recipe.Loop && _time > Recipe.Duration)
            _playing = false;
        // At rate 20 and steps of .02, the debt grows to .4, .8, 1.2: the third step emits one and
        // keeps .2.
        if (_playing)
            for (_owed += Recipe.Rate * t; _owed >= 1; _owed--)
                Emit();
        for (int i = _count - 1; i >= 0; i--)
        {
            ref var p = ref _all[i];
            p.Age += t;
            if (p.Age >= p.Life)
            {
                // The last living one fills the gap. Walking backwards means it has already been
                // advanced in this pass, so it is not visited again.
                p = _all[--_count];
                continue;
            }
            p.Speed.Y -= Recipe.Gravity * t;
            p.Speed *= MathF.Exp(-Recipe.Drag * t);
            p.Place += p.Speed * t;
        }
    }

    private void Emit()
    {
        if (_count == _all.Length)
            return;
        var random = Host.Random;
        float Between((float Low, float High) range) => range.Low + (range.High - range.Low) * random.NextSingle();
        // Picks the cosine evenly, not the angle, so directions spread evenly over the cap instead
        // of crowding around up. For 60 degrees the cosine lies between .5 and 1; a draw of .5
        // gives .75, about 41 degrees.
        float tilt = MathF.Acos(1 - random.NextSingle() * (1 - MathF.Cos(Recipe.Spread * MathF.PI / 180))),
            turn = random.NextSingle() * MathF.Tau;
        var direction = new Vector3(MathF.Sin(tilt) * MathF.Cos(turn), MathF.Cos(tilt), MathF.Sin(tilt) * MathF.Sin(turn));
        // Box is the full size: the offset reaches half of it to either side.
        var offset = new Vector3(random.NextSingle() - .5f, random.NextSingle() - .5f, random.NextSingle() - .5f) * Recipe.Box;
        _all[_count++] = new One
        {
            Place = Transform.PointOut(offset),
            Speed = Transform.DirectionOut(direction) * Between(Recipe.Speed),
            Life = Between(Recipe.Life),
            Size = Between(Recipe.Size),
        };
    }

    public void Draw(ILoosePainter painter, Camera camera)
    {
        Vector3 right = camera.Transform.Right,
            up = camera.Transform.Up;
        for (int i = 0; i < _count; i++)
        {
            ref var p = ref _all[i];
            float age = p.Age / p.Life,
                half = p.Size * Recipe.SizeOverLife.At(age) / 2;
            var color = Recipe.ColorOverLife.At(age);
            // The painter wants alpha multiplied in: (1, .5, 0, .5) becomes (.5, .25, 0, .5), or
            // ends in 0 when it adds light.
            color = new(color.X * color.W, color.Y * color.W, color.Z * color.W, Recipe.Adds ? 0 : color.W);
            painter.Quad(
                p.Place - (right + up) * half,
                p.Place + (right - up) * half,
                p.Place + (right + up) * half,
                p.Place + (up - right) * half,
                color,
                color,
                Recipe.Soft
            );
        }
    }
}
