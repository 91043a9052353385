using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.World.Interface.Kit;

/// <summary>Keeps a picture as large as it must be to cover what is above it, without bending it.</summary>
public sealed class Covering : Component
{
    public Vector2 Picture { get; set; }

    protected override void OnEnable() => Fit();

    protected override void LateUpdate() => Fit();

    private void Fit()
    {
        if (Transform.Parent is not RectTransform room)
            return;
        float scale = MathF.Max(room.Size.X / Picture.X, room.Size.Y / Picture.Y) * 1.01f;
        var rect = (RectTransform)Transform;
        if (MathF.Abs(rect.SizeDelta.X - Picture.X * scale) > .5f)
            rect.SizeDelta = Picture * scale;
    }
}

/// <summary>Hangs from its upper edge and swings a little.</summary>
public sealed class Swing : Component
{
    public float Degrees { get; set; } = 7;

    protected override void Update() =>
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(
            Vector3.UnitZ,
            Degrees * MathF.PI / 180 * MathF.Sin((float)Host.Clock.Time * 2.2f)
        );
}
