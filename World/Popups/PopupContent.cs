namespace Quarrymoor.World.Popups;

/// <summary>What a popup shows. Whoever wants that popup opens this: <c>PopupManager.Open(new Sign(key, text, closed))</c>.</summary>
public interface IShownBy<TPopup>
    where TPopup : PopupBehaviour;

/// <summary>A popup that needs nothing to be opened with.</summary>
public abstract class PlainPopup : KT7PopupBehaviour<PresentationContext>;

/// <summary>A popup that shows something else each time, and cannot be opened without it.</summary>
public abstract class PopupOf<TContent> : KT7PopupBehaviour<PresentationContext>, IPopupOf
{
    /// <summary>Called when it has opened, and again when it is opened anew while it stands.</summary>
    protected abstract void Init(TContent content);

    void IPopupOf.Init(object content) => Init((TContent)content);
}

internal interface IPopupOf
{
    void Init(object content);
}
