using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Utilities;

namespace Quarrymoor.World.Popups;

/// <summary>
/// The place on the screen where popups stand, each under its exact type. They are made on first use and never destroyed by themselves.
/// </summary>
public sealed class PopupParentBehaviour : Component
{
    private readonly List<PopupBehaviour> _popups = [];

    public IReadOnlyList<PopupBehaviour> PopupControllers => _popups;

    protected override void OnCreate()
    {
        var place = Host.Get<PopupPlace>();
        place.ActiveBehaviour?.HandOver(this);
        place.ActiveBehaviour = this;
    }

    /// <summary>What the player has not answered yet stands on in the next scene.</summary>
    private void HandOver(PopupParentBehaviour next)
    {
        foreach (var popup in _popups.FindAll(static p => p.IsVisible))
        {
            _popups.Remove(popup);
            next._popups.Add(popup);
            popup.Object.SetParent(next.Object, keepWorld: false);
        }
    }

    /// <summary>Brings it to the front, below those that stay above.</summary>
    internal void Raise(PopupBehaviour popup)
    {
        popup.Object.Index = int.MaxValue;
        foreach (var other in _popups.FindAll(p => p.StaysAbove && p.IsVisible && p != popup))
            other.Object.Index = int.MaxValue;
    }

    protected override void OnDestroy()
    {
        if (Host.Get<PopupPlace>().ActiveBehaviour == this)
            Host.Get<PopupPlace>().ActiveBehaviour = null;
    }

    public PopupBehaviour GetPopupOfType(Type type)
    {
        if (FindPopup(type) is { } there)
            return there;
        if (type.IsAbstract || !type.IsSubclassOf(typeof(PopupBehaviour)))
            throw PopupManager.Unknown(type.Name);
        var made = (PopupBehaviour)Activator.CreateInstance(type)!;
        Object.Add(type.Name, new RectTransform(Place.Fill()), popup => popup.Add(made)).Active = false;
        _popups.Add(made);
        return made;
    }

    public PopupBehaviour? FindPopup(Type type)
    {
        foreach (var popup in _popups)
            if (popup.GetType() == type)
                return popup;
        return null;
    }
}

/// <summary>Joins whoever opens popups and the place where they stand, whichever comes first.</summary>
internal sealed class PopupPlace : IHostPart
{
    public PopupParentBehaviour? ActiveBehaviour { get; set; }

    public void Attach(Host host) { }
}

/// <summary>Opens, finds and closes popups by their exact type. The one that was opened last lies on top.</summary>
public sealed class PopupManager(Host host)
{
    private PopupParentBehaviour Parent =>
        host.Get<PopupPlace>().ActiveBehaviour
        ?? throw new InvalidOperationException("There is no active PopupParentBehaviour in the scene");

    internal static ArgumentException Unknown(string typeName) =>
        new($"No Popup class of {typeName} has ever been added to the scene or templates");

    public T Get<T>()
        where T : PopupBehaviour => (T)Parent.GetPopupOfType(typeof(T));

    public T Open<T>()
        where T : PlainPopup => (T)Open(typeof(T));

    /// <summary>Opens the popup that shows this.</summary>
    public T Open<T>(IShownBy<T> content)
        where T : PopupBehaviour
    {
        var popup = Get<T>();
        popup.OnOpenPopup();
        ((IPopupOf)popup).Init(content);
        return popup;
    }

    public PopupBehaviour Open(Type type)
    {
        if (!type.IsSubclassOf(typeof(PlainPopup)))
            throw new ArgumentException($"{type.Name} has to be told what it shows.");
        var popup = Parent.GetPopupOfType(type);
        popup.OnOpenPopup();
        return popup;
    }

    /// <summary>By the name of its class, which may end before "PopupBehaviour"; for whoever writes instead of pressing a button.</summary>
    public PopupBehaviour Open(string typeName) =>
        Open(
            ReflectionUtils
                .GetAllTypes(typeof(PlainPopup))
                .Find(t =>
                    t.Name.Equals(typeName, StringComparison.OrdinalIgnoreCase)
                    || t.Name.Equals(typeName + nameof(PopupBehaviour), StringComparison.OrdinalIgnoreCase)
                )
                ?? throw Unknown(typeName)
        );

    public void Close<T>()
        where T : PopupBehaviour => Close(typeof(T));

    public void Close(Type type) => Parent.FindPopup(type)?.OnClosePopup();

    public bool IsVisible<T>()
        where T : PopupBehaviour => host.Get<PopupPlace>().ActiveBehaviour?.FindPopup(typeof(T))?.IsVisible ?? false;

    /// <summary>Not while the game begins anew.</summary>
    public bool CanOpen => host.Get<PopupPlace>().ActiveBehaviour != null;

    public List<PopupBehaviour> GetVisibleInstances() =>
        host.Get<PopupPlace>().ActiveBehaviour is { } parent ? [.. parent.PopupControllers.Where(p => p.IsVisible)] : [];

    public bool IsAnyVisibleInstance()
    {
        if (host.Get<PopupPlace>().ActiveBehaviour is not { } parent)
            return false;
        for (int i = 0; i < parent.PopupControllers.Count; i++)
            if (parent.PopupControllers[i].IsVisible)
                return true;
        return false;
    }

    /// <summary>The one on top, or null.</summary>
    public PopupBehaviour? GetActualInstance() => GetVisibleInstances().MaxBy(p => p.Object.Index);

    public bool CloseActual()
    {
        var top = GetActualInstance();
        top?.OnClosePopup();
        return top != null;
    }

    public void CloseAll()
    {
        foreach (var popup in GetVisibleInstances())
            popup.OnClosePopup();
    }

    /// <summary>Closes what lies over that popup; all of them when it is not open.</summary>
    public void CloseUntil<T>()
        where T : PopupBehaviour => CloseUntil(typeof(T));

    public void CloseUntil(Type type)
    {
        foreach (var popup in GetVisibleInstances().OrderByDescending(p => p.Object.Index).TakeWhile(p => p.GetType() != type))
            popup.OnClosePopup();
    }
}
