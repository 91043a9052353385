/*
 * Keeps the values of the wind and publishes them as globals for the shaders. ProcessParameters
 * turns the angle into a rotation and a vector, and ProcessGlobals sends the vector on. A new
 * WindDirection therefore shows only once both have run, in that order.
 */
using System.Numerics;
using Quarrymoor.Engine;

namespace Quarrymoor.World.Light.Blocks;

/// <summary>One wind for everything that grows, hangs or flies: it bends roots, waves branches and shakes leaves.</summary>
public sealed class WorldWindOffsetParameters : LightBlock
{
    /// <summary>The address of a picture, only kept: our shaders make their own gusts.</summary>
    public string WindForceTexture = "";

    /// <summary>Degrees; the rotation and the vector follow from it.</summary>
    public float WindDirection = 45;
    /// <summary>
    /// Both are results: ProcessParameters overwrites whatever is set here by hand.
    /// </summary>
    public Vector3 WindDirectionRotation,
        WindDirectionVector = new(1, 0, 1);
    public float WindDirectionRandom,
        WindShiftSpeed = 1;
    public Vector2 WindShiftDirection = Vector2.One;
    public float WindWorldScale = 150,
        WindPower,
        WindInfluence = 1,
        TimeScale = 1;
    public float TimeOffsetRoot = 1,
        TimeOffsetBranch = 1,
        TimeOffsetLeaf = 1;
    /// <summary>
    /// Root, branch and leaf in X, Y and Z. It is packed from the three fields above, so change
    /// those instead; W becomes 0.
    /// </summary>
    public Vector4 RBL_TimeOffset = Vector4.One;
    public Vector3 RootBendRadius = new(1, .5f, 1);
    public float BranchWaveScale = 1,
        BranchHeightTimeOffset = 5,
        LeafTimeScale = 1;
    public Vector3 LeafWaveScale = new(.1f, .2f, .1f);

    public override void ProcessParameters()
    {
        WindDirectionRotation = new(0, WindDirection, 0);
        // Only the Y angle is filled, so the turn is about the upright axis and the vector stays
        // level.
        WindDirectionVector = Vector3.Transform(Vector3.UnitZ, Space.Turn(WindDirectionRotation));
        RBL_TimeOffset = new(TimeOffsetRoot, TimeOffsetBranch, TimeOffsetLeaf, 0);
    }

    public override void ProcessGlobals()
    {
        // Packed again, so that an offset changed since ProcessParameters still reaches the
        // shaders without another run of it.
        RBL_TimeOffset = new(TimeOffsetRoot, TimeOffsetBranch, TimeOffsetLeaf, 0);
        Globals["_GWW_Direction"] = new(WindDirectionVector, 0);
        Globals.Set("_GWW_DirectionRandom", WindDirectionRandom);
        Globals.Set("_GWW_WorldScale", WindWorldScale);
        Globals.Set("_GWW_ShiftSpeed", WindShiftSpeed);
        Globals.Set("_GWW_Influence", WindInfluence);
        Globals.Set("_GWW_WindPower", WindPower);
        Globals.Set("_GWW_TimeScale", TimeScale);
        Globals["_GWW_RBL_TimeOffset"] = RBL_TimeOffset;
        Globals.Set("_GWW_Root_BendRadius", RootBendRadius);
        Globals.Set("_GWW_Branch_WaveScale", BranchWaveScale);
        Globals.Set("_GWW_Branch_HeightTimeOffset", BranchHeightTimeOffset);
        Globals.Set("_GWW_Leaf_TimeScale", LeafTimeScale);
        Globals.Set("_GWW_Leaf_WaveScale", LeafWaveScale);
    }
}
