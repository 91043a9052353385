using System.Numerics;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>The ground of a place as shaders see it: both corners lie at 0 and at 1.</summary>
public sealed class UVParameters : LightBlock
{
    public Vector3 A,
        B;
    public Vector2 UV_Koefs = Vector2.One,
        UV_Offset,
        DeltaUV,
        UVRectCompensation = Vector2.One;

    public void SetUVDimensionPosition(Vector3 dimension, Vector3 position, Vector2 pivot)
    {
        A = new(position.X + dimension.X * pivot.X, position.Y, position.Z + dimension.Z * pivot.Y);
        B = new(A.X - dimension.X, position.Y, A.Z - dimension.Z);
    }

    public Vector3 GetUVDimension() => new(DeltaUV.X, 0, DeltaUV.Y);

    public Vector3 GetUVPosition() => (A + B) / 2;

    public override void ProcessParameters()
    {
        B.Y = A.Y;
        DeltaUV = new(A.X - B.X, A.Z - B.Z);
        UV_Koefs = DeltaUV.X == 0 || DeltaUV.Y == 0 ? new(.2f) : Vector2.One / DeltaUV;
        UV_Offset = new(-B.X, -B.Z);
        var (wide, deep) = (MathF.Abs(DeltaUV.X), MathF.Abs(DeltaUV.Y));
        UVRectCompensation = deep > wide ? new(wide / deep, 1) : new(1, wide == 0 ? 1 : deep / wide);
    }

    public override void ProcessGlobals()
    {
        Globals["_GUV"] = new(UV_Koefs, 0, 0);
        Globals["_GUVOffset"] = new(UV_Offset, 0, 0);
    }
}

/// <summary>The space of a place: everything that is drawn once from above lies in it, in layers of height.</summary>
public sealed class UVWParameters : LightBlock
{
    /// <summary>The lower corner with the larger x and z, the one with the smaller, and the upper one over the first.</summary>
    public Vector3 A,
        B,
        C;
    public Vector3 UVW_Koefs = Vector3.One,
        UVW_VolumeOffset,
        DeltaUVW,
        UVWRectCompensation = Vector3.One;

    public void SetUVWDimensionPosition(Vector3 dimension, Vector3 position, Vector3 pivot)
    {
        A = new(position.X + dimension.X * pivot.X, position.Y - dimension.Y * pivot.Y, position.Z + dimension.Z * pivot.Z);
        B = new(A.X - dimension.X, A.Y, A.Z - dimension.Z);
        C = A with { Y = A.Y + dimension.Y };
    }

    public Vector3 GetUVWDimension() => DeltaUVW;

    public Vector3 GetUVWPosition() => (A + B) / 2;

    public override void ProcessParameters()
    {
        (B.Y, C) = (A.Y, C with { X = A.X, Z = A.Z });
        DeltaUVW = new(A.X - B.X, C.Y - A.Y, A.Z - B.Z);
        UVW_Koefs = DeltaUVW.X == 0 || DeltaUVW.Z == 0 ? Vector3.One : Vector3.One / DeltaUVW with { Y = DeltaUVW.Y == 0 ? 1 : DeltaUVW.Y }; // a flat place has one layer
        UVW_VolumeOffset = -B;
        var (wide, deep) = (MathF.Abs(DeltaUVW.X), MathF.Abs(DeltaUVW.Z));
        UVWRectCompensation = deep > wide ? new(wide / deep, 1, 1) : new(1, wide == 0 ? 1 : deep / wide, 1);
    }

    public override void ProcessGlobals()
    {
        Globals.Set("_GUVW", UVW_Koefs);
        Globals.Set("_GUVWOffset", UVW_VolumeOffset);
    }
}
