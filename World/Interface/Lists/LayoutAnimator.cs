/*
 * Shows each item as a pair: an invisible rectangle in the layout group, and an element under
 * VisualParent that glides after it. AddInstance makes the pair on first use and switches it on.
 * The removing methods only switch it off, so _instances still holds it when the same data is
 * added again.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>
/// The plain sister of <see cref="LayoutAnimatorPooled{TElement,TData}"/> for short lists: each item keeps its own element, and everything
/// happens at once.
/// </summary>
public sealed class LayoutAnimator<TElement, TData>
    where TElement : Component, ILayoutElementInitiator<TData>
    where TData : class
{
    private readonly record struct TransformVisualPair(
        SceneObject VirtualTransform,
        TElement VisualComponent,
        ILayoutElementHandler VisualStateHandler
    );

    /// <summary>
    /// Looked up by the equality of TData, so what its hash rests on must not change while it is a
    /// key.
    /// </summary>
    private readonly Dictionary<TData, TransformVisualPair> _instances = [];
    private readonly Func<UiBuilder, TElement> _template;
    private readonly Vector2 _size;

    public LayoutAnimator(LayoutGroup virtualLayoutParent, Vector2 size, Func<UiBuilder, TElement> template)
    {
        VirtualLayoutParent = virtualLayoutParent;
        _size = size;
        _template = template;
        VisualParent = virtualLayoutParent.Object.Parent!.Add("VisualParent", new RectTransform(Place.Fill()));
    }

    public LayoutGroup VirtualLayoutParent { get; }
    public SceneObject VisualParent { get; }

    /// <summary>At the end of the list. One that was there before comes back as it was.</summary>
    public TElement? AddInstance(TData? dataAsReference)
    {
        if (dataAsReference == null)
        {
            Log.Error("Reference data is null", GetType().Name);
            return null;
        }
        if (!_instances.TryGetValue(dataAsReference, out var pair))
            _instances[dataAsReference] = pair = Create(dataAsReference);
        SetActive(pair, true);
        return pair.VisualComponent;
    }

    public void RemoveInstance(TData? dataAsReference)
    {
        if (dataAsReference == null)
            return;
        // A removed item keeps its entry, so removing it twice logs nothing; the error is for data
        // that was not added before.
        if (_instances.TryGetValue(dataAsReference, out var pair))
            SetActive(pair, false);
        else
            Log.Error($"Instance does not exists with the given data={dataAsReference}", GetType().Name);
    }

    public void RemoveAllInstances()
    {
        foreach (var pair in _instances.Values)
            SetActive(pair, false);
    }

    private TransformVisualPair Create(TData data)
    {
        TElement element = null!;
        VisualParent.Add(typeof(TElement).Name, new RectTransform(Place.At(0, 0, _size.X, _size.Y)), o =>
            element = _template(new UiBuilder(o))
        );
        // Runs here and not when an item comes back, so adding equal data again does not refresh
        // the element.
        element.Init(data);
        var item = VirtualLayoutParent.Object.Add($"Virtual {typeof(TElement).Name}", new RectTransform(Place.At(0, 0, _size.X, _size.Y)));
        // The item must be in the list by now, as this Init reads its parent's position. With null
        // for the interaction behaviour, the element neither waits for animations nor sticks to
        // its item during a drag.
        element.Object.Add<LayoutAnimatorVisualElementBehaviour>().Init(item, null);
        return new(item, element, element.Object.Get<ILayoutElementHandler>() ?? element.Object.Add<DefaultLayoutElementAnimator>());
    }

    private static void SetActive(TransformVisualPair pair, bool active)
    {
        pair.VirtualTransform.Active = active;
        // Also moves an item that is already shown: adding A, B and A again gives B, A.
        if (active)
            pair.VirtualTransform.Index = int.MaxValue;
        // With the default handler and an animator, a removed element stays active to fade out,
        // and stands still meanwhile because its item is inactive.
        if (active)
            pair.VisualStateHandler.OnAddedToLayoutGroup();
        else
            pair.VisualStateHandler.OnRemovedFromLayoutGroup();
    }
}
