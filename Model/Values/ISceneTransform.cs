using System.Numerics;

namespace Quarrymoor.Model.Values;

/// <summary>The place of something on the screen, which may move. Views hand it in; the model only passes it on.</summary>
public interface ISceneTransform
{
    Vector3 Position { get; }

    /// <summary>What was there is not there any more.</summary>
    bool IsGone => false;
}
