using Quarrymoor.Engine;

namespace Quarrymoor.World.Interface.References;

/// <summary>
/// Gives something on the screen a name by which data can speak of it: a lesson that points at a button of another scene.
/// </summary>
public sealed class ReferencableBehaviour : Component
{
    private string? _referenceGuid;

    /// <summary>Without one of its own it gets a new one.</summary>
    public string ReferenceGuid
    {
        get => _referenceGuid ??= $"{Guid.NewGuid()}";
        set
        {
            _referenceGuid = value;
            Register();
        }
    }

    public string GetReferenceGuid() => ReferenceGuid;

    protected override void OnCreate() => Register();

    protected override void OnDestroy() => Host.Get<Referencables>().All.Remove(this);

    /// <summary>As soon as it has its name: what has never been seen can be found, too.</summary>
    private void Register()
    {
        if (Object == null)
            return;
        var all = Host.Get<Referencables>().All;
        all.RemoveAll(static r => !r.Alive()); // whoever was never seen doesn't hear of its end
        if (!all.Contains(this))
            all.Add(this);
    }
}

/// <summary>Everything that has such a name, also what is hidden at the moment.</summary>
internal sealed class Referencables : IHostPart
{
    public List<ReferencableBehaviour> All { get; } = [];

    public void Attach(Host host) { }
}

/// <summary>Names a thing of the screen, and finds it when it is needed.</summary>
public sealed record ReferencableSceneObject(string ReferenceGuid = "", string SavedName = "")
{
    public string ReferenceGuid { get; private set; } = ReferenceGuid;

    /// <summary>What the thing was called when it was chosen: only for messages.</summary>
    public string SavedName { get; private set; } = SavedName;
    public bool HasValue => !string.IsNullOrEmpty(ReferenceGuid);

    public void SetValue(ReferencableBehaviour referencableBehaviour) =>
        SetValue(referencableBehaviour.GetReferenceGuid(), referencableBehaviour.Object.Name);

    public void SetValue(string guid, string name) => (ReferenceGuid, SavedName) = (guid, name);

    public void ClearValue() => SetValue("", "");

    /// <summary>None for an empty name; a name that nothing carries is an error.</summary>
    public SceneObject? GetValue() => HasValue ? GetValues()[0] : null;

    public List<SceneObject> GetValues()
    {
        var found = Host.Current.Get<Referencables>().All.FindAll(r => r.Alive() && r.ReferenceGuid == ReferenceGuid);
        return found.Count > 0
            ? found.ConvertAll(static r => r.Object)
            : throw new NullReferenceException(
                $"Corresponding type {typeof(ReferencableBehaviour).FullName} does not exist in the current context."
                    + $" Reference GUID={ReferenceGuid} Name={SavedName}"
            );
    }
}

public static class Naming
{
    /// <summary>Lets lessons find it.</summary>
    public static T Named<T>(this T part, string guid)
        where T : Component
    {
        part.Object.Add<ReferencableBehaviour>(r => r.ReferenceGuid = guid);
        return part;
    }
}
