using System.Numerics;

namespace Quarrymoor.Model.Values;

/// <summary>The four sides of a thing on the grid, clockwise from above. Stored as the lower-case name.</summary>
public enum RotationSideEnum
{
    front,
    right,
    back,
    left,
}

/// <summary>
/// The sides of ladders and linear blockers. Back and right stand the other way round than in <see cref="RotationSideEnum"/>.
/// </summary>
public enum LinearBlockerAndLadderTypeEnum
{
    front,
    back,
    right,
    left,
}

public enum VisionTypeEnum
{
    hide,
    tint,
    fade,
}

public enum CameraInteractionZoomEnum
{
    None,
    LeftZoom,
    RightZoom,
}

/// <summary>Colours of laser light. <see cref="NONE"/> is no beam, <see cref="ANY"/> matches every colour.</summary>
public enum LaserColorId
{
    COLOR_RED = 1,
    COLOR_YELLOW,
    COLOR_BLUE,
    COLOR_GREEN,
    NONE,
    ANY,
}

/// <summary>A cell of a location: x and z in whole units, y in hundredths of one.</summary>
public readonly record struct GridPosition(int X, int Y, int Z)
{
    public static GridPosition operator +(GridPosition a, GridPosition b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    public bool IsSameCell(GridPosition other) => X == other.X && Z == other.Z;

    public override string ToString() => $"({X}, {Y}, {Z})";
}

public static class RotationSideEnumExtensions
{
    public static RotationSideEnum ToLeftRotation(this RotationSideEnum side) => side.AddRotation(3);

    public static RotationSideEnum ToRightRotation(this RotationSideEnum side) => side.AddRotation(1);

    public static RotationSideEnum ToBackRotation(this RotationSideEnum side) => side.AddRotation(2);

    public static RotationSideEnum AddRotation(this RotationSideEnum rotation, int add) => (RotationSideEnum)(((int)rotation + add) % 4);

    public static RotationSideEnum Rotate(this RotationSideEnum rotation, RotationSideEnum direction, int steps) =>
        steps <= 0 ? rotation : rotation.AddRotation(steps % 4 * (direction == RotationSideEnum.right ? 1 : 3));

    public static int ToAngleDegrees(this RotationSideEnum rotation) =>
        rotation is >= RotationSideEnum.front and <= RotationSideEnum.left
            ? (int)rotation * 90
            : throw new ArgumentOutOfRangeException(nameof(rotation));

    public static float ToAngleRadians(this RotationSideEnum rotation) => rotation.ToAngleDegrees() * (MathF.PI / 180);

    public static Vector3 ToEulerRotation(this RotationSideEnum rotation) => new(0, rotation.ToAngleDegrees(), 0);

    public static GridPosition ToGridVector(this RotationSideEnum rotation) =>
        rotation switch
        {
            RotationSideEnum.front => new(0, 0, 1),
            RotationSideEnum.right => new(1, 0, 0),
            RotationSideEnum.back => new(0, 0, -1),
            RotationSideEnum.left => new(-1, 0, 0),
            _ => throw new ArgumentOutOfRangeException(nameof(rotation)),
        };

    public static string? ToStringRotation(this RotationSideEnum side) => Enum.GetName(side);

    public static RotationSideEnum ToRotationSideEnum(this string? text) =>
        Enum.TryParse<RotationSideEnum>(text, ignoreCase: true, out var side) && Enum.IsDefined(side) ? side : RotationSideEnum.left;
}

public static class LinearBlockerAndLadderTypeEnumExtensions
{
    public static (int X, int Z) ToDirection(this LinearBlockerAndLadderTypeEnum type) =>
        type switch
        {
            LinearBlockerAndLadderTypeEnum.front => (0, 1),
            LinearBlockerAndLadderTypeEnum.back => (0, -1),
            LinearBlockerAndLadderTypeEnum.right => (1, 0),
            LinearBlockerAndLadderTypeEnum.left => (-1, 0),
            _ => throw new ArgumentOutOfRangeException(nameof(type)),
        };
}
