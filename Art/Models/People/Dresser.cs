/*
 * Turns the numbers and colours of a CharacterMixer into an Outfit and puts it on a Figure. The
 * constructor begins with the surveyor's look, OnCreate adds the Figure, and Wear later swaps its
 * clothes; both build from Choice, which reads the current values each time.
 */
using Quarrymoor.Art.Look;
using Quarrymoor.Engine;
using Quarrymoor.World.Character;

namespace Quarrymoor.Art.Models.People;

/// <summary>Dresses a figure from the <see cref="Wardrobe"/>.</summary>
public sealed class Dresser : CharacterMixer
{
    public Dresser()
    {
        var first = Moor.Surveyor;
        BodyID = first.Body;
        HeadID = first.Head;
        HatID = first.Hat;
        BackpackID = first.Back;
        LeftHandID = first.LeftHand;
        RightHandID = first.RightHand;
        HairColor = first.Hair.Top;
        SkinColor = first.Skin.Top;
        EyeColor = first.Eyes;
        CustomColor = first.Cloth.Top;
    }

    public override int HeadCount => Wardrobe.Heads.Count;
    public override int BodyCount => Wardrobe.Bodies.Count;

    protected override void OnCreate() => Object.Add<Figure>(f => f.Being = Choice.Make());

    protected override void Wear() => Get<Figure>()?.Wear(Choice.Make());

    /// <summary>Colours that nobody has changed keep their own shades.</summary>
    private Outfit Choice
    {
        get
        {
            var first = Moor.Surveyor;
            // Top stands for the whole tone, so an untouched colour equals own.Top and keeps the
            // shades set by hand; another one goes through Tone.Of.
            Tone Shades(System.Numerics.Vector4 chosen, Tone own) => chosen == own.Top ? own : Tone.Of(chosen);
            // Second and Hero cannot be chosen and stay the surveyor's.
            return first with
            {
                Body = BodyID,
                Head = HeadID,
                Hat = HatID,
                Back = BackpackID,
                LeftHand = LeftHandID,
                RightHand = RightHandID,
                Tail = TailID,
                Hair = Shades(HairColor, first.Hair),
                Skin = Shades(SkinColor, first.Skin),
                Eyes = EyeColor,
                Cloth = Shades(CustomColor, first.Cloth),
            };
        }
    }
}
