using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Art.Animations;

/// <summary>From here on a list cuts off what of the picture lies beyond its edges.</summary>
internal static class MaskableEnableAnimGraphPreset
{
    public static void Execute(Transform? target)
    {
        if (target?.Object.Get<Image>() is { } image)
            image.LeavesMasks = false;
    }
}

/// <summary>From here on the picture is seen beyond the edges of its list, too.</summary>
internal static class MaskableDisableAnimGraphPreset
{
    public static void Execute(Transform? target)
    {
        if (target?.Object.Get<Image>() is { } image)
            image.LeavesMasks = true;
    }
}
