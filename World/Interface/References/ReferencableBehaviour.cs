using Quarrymoor.Engine;

namespace Quarrymoor.World.Interface.References;

/// <summary>
/// Gives something on the screen a name by which data can speak of it: a lesson that points at a button of another scene.
/// </summary>
public sealed class ReferencableBehaviour : Component
{
    public string ReferenceGuid { get; set; } = "";

    public string GetReferenceGuid() => ReferenceGuid;

    protected override void OnCreate() => Host.Get<Referencables>().All.Add(this);
    protected override void OnDestroy() => Host.Get<Referencables>().All.Remove(this);
}

/// <summary>Everything that has such a name, also what is hidden at the moment.</summary>
internal sealed class Referencables : IHostPart
{
    public List<ReferencableBehaviour> All { get; } = [];
    public void Attach(Host host) { }
}

/// <summary>Names things of the screen, and finds them when they are needed.</summary>
/// <param name="SavedName">what the thing was called when it was chosen: only for messages</param>
public sealed record ReferencableSceneObject(string ReferenceGuid = "", string SavedName = "")
{
    public bool HasValue => ReferenceGuid != "";

    /// <summary>None for an empty name; a name that nothing carries is an error.</summary>
    public SceneObject? GetValue() => HasValue ? GetValues()[0] : null;

    public List<SceneObject> GetValues()
    {
        var found = Host.Current.Get<Referencables>().All.FindAll(r => r.ReferenceGuid == ReferenceGuid && r.Alive()).ConvertAll(static r =>
            r.Object);
        return found.Count > 0 ? found : throw new NullReferenceException(
            $"Corresponding type {typeof(ReferencableBehaviour).FullName} does not exist in the current context. Reference GUID={ReferenceGuid} Name={SavedName}");
    }
}

public static class Naming
{
    /// <summary>Lets lessons find it.</summary>
    public static T Named<T>(this T part, string guid) where T : Component
    {
        part.Object.Add<ReferencableBehaviour>(r => r.ReferenceGuid = guid);
        return part;
    }
}
