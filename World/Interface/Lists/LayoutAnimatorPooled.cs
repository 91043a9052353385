using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.World.Interface.Lists;

/// <summary>
/// A list of any length whose elements glide to their places. Each item has an invisible rectangle in the content, which the layout
/// places; what is seen are a few elements beside the content that follow these rectangles, as many as fit into the window. What is asked
/// for is done in the next frame, in its order.
/// </summary>
/// <typeparam name="TElement">shows an item</typeparam>
/// <typeparam name="TData">two that are equal are the same item</typeparam>
public sealed class LayoutAnimatorPooled<TElement, TData>
    where TElement : Component, ILayoutElementInitiator<TData>
    where TData : class
{
    /// <summary>An element, and what it needs beside its content. Never destroyed, only hidden and used again.</summary>
    private sealed record VisualInstance(
        TElement MainComponent,
        ILayoutElementHandler StateHandler,
        LayoutAnimatorVisualElementBehaviour ElementBehaviour
    )
    {
        public bool IsActive
        {
            get => MainComponent.Object.Active;
            set => MainComponent.Object.Active = value;
        }
    }

    private readonly List<VisualInstance> _visualInstances = [];
    private readonly Dictionary<SceneObject, VisualInstance> _activeVisualisations = [];
    private readonly Map<SceneObject, TData> _transformDataMap = new();
    private readonly HashSet<SceneObject> _newlyCreated = [];
    private readonly HashSet<VisualInstance> _orphanVisualisations = [];
    private readonly Queue<Action> _commandQueue = [];
    private readonly Func<UiBuilder, TElement> _template;
    private readonly Vector2 _size;
    private readonly float _cullTolerance;
    private bool _dataRefreshRequired;

    /// <param name="virtualLayoutParent">the content: its layout places the items</param>
    /// <param name="template">builds an element of that size into its rectangle</param>
    /// <param name="stopAtAnimations">nothing moves or can be pressed while an element comes or goes</param>
    /// <param name="cullTolerance">how far beyond the window items are still shown; below 0 all are</param>
    public LayoutAnimatorPooled(
        LayoutGroup virtualLayoutParent,
        Vector2 size,
        Func<UiBuilder, TElement> template,
        bool stopAtAnimations,
        float cullTolerance
    )
    {
        VirtualLayoutParent = virtualLayoutParent;
        _size = size;
        _template = template;
        _cullTolerance = cullTolerance;
        Viewport = (RectTransform)virtualLayoutParent.Transform.Parent!;
        InteractionBehaviour = LayoutAnimatorInteractionBehaviour.Of(virtualLayoutParent.Object);
        InteractionBehaviour.SetUpdateAction(Update);
        if (stopAtAnimations)
            InteractionBehaviour.SetAnimationCheckFunction(IsAnyAnimationActive);
        VisualParent = Viewport.Object.Add("VisualParent", new RectTransform(Place.Fill()));
    }

    public LayoutAnimatorInteractionBehaviour InteractionBehaviour { get; }
    public RectTransform Viewport { get; }
    public LayoutGroup VirtualLayoutParent { get; }
    public SceneObject VisualParent { get; }
    public IReadOnlyMap<SceneObject, TData> DataMap => _transformDataMap;

    // ---- what may be asked for

    /// <summary>One that is there already only moves to that end.</summary>
    public void AddInstance(TData dataAsReference, LayoutPlacement placement) =>
        _commandQueue.Enqueue(() => Add(dataAsReference, placement, playFadeIn: true));

    /// <summary>These items and no others, in this order. What stays glides to its new place.</summary>
    public void SetInstances(IEnumerable<TData> dataAsReference, bool playFadeInAnimation)
    {
        TData[] items = [.. dataAsReference];
        _commandQueue.Enqueue(() =>
        {
            foreach (var gone in _transformDataMap.Values.Except(items).ToArray())
                Remove(gone);
            foreach (var item in items)
                Add(item, LayoutPlacement.Back, playFadeInAnimation);
            _dataRefreshRequired = true;
        });
    }

    public void RemoveInstance(TData dataAsReference) => _commandQueue.Enqueue(() => Remove(dataAsReference));

    /// <summary>At once, whatever still moves.</summary>
    public void RemoveAllInstances() =>
        _commandQueue.Enqueue(() =>
        {
            foreach (var visual in _activeVisualisations.Values)
                visual.StateHandler.OnRemovedFromLayoutGroup();
            foreach (var visual in _visualInstances)
                visual.IsActive = false;
            foreach (var item in _transformDataMap.Keys)
                item.Destroy();
            _activeVisualisations.Clear();
            _transformDataMap.Clear();
            _newlyCreated.Clear();
        });

    public bool IsEmpty() =>
        _commandQueue.Count == 0 && _transformDataMap.Keys.Count == 0 && !_visualInstances.Exists(static v => v.IsActive);

    public bool IsAnyAnimationActive() => _visualInstances.Exists(static v => v.StateHandler.IsAnimating());

    // ---- a frame

    /// <summary>New items are placed by the layout after this, and get their elements in the next frame.</summary>
    public void Update()
    {
        foreach (var orphan in _orphanVisualisations)
            if (orphan.StateHandler.IsReusable())
                orphan.IsActive = false;
        _orphanVisualisations.RemoveWhere(static v => !v.IsActive);
        var window = new RectVisibilityTester(Viewport, VirtualLayoutParent.Rect, _cullTolerance);
        foreach (var item in _transformDataMap.Keys)
            Reconcile(item, _cullTolerance < 0 || window.IsRectVisible((RectTransform)item.Transform));
        if (_dataRefreshRequired)
            foreach (var (item, visual) in _activeVisualisations)
                visual.MainComponent.Init(_transformDataMap[item]);
        _dataRefreshRequired = false;
        while (_commandQueue.TryDequeue(out var command))
            command();
    }

    private void Reconcile(SceneObject item, bool isVisible)
    {
        bool isNew = _newlyCreated.Remove(item);
        if (!_activeVisualisations.TryGetValue(item, out var visual))
        {
            if (isVisible)
                Assign(item, isNew);
        }
        else if (!isVisible && visual.StateHandler.IsReusable())
        {
            visual.IsActive = false;
            _activeVisualisations.Remove(item);
            if (!visual.ElementBehaviour.CompareVirtualTransform(item))
                Log.Error($"Virtual transform mismatch. Key: {item}; Value: {visual.ElementBehaviour}");
        }
    }

    private void Assign(SceneObject item, bool playFadeIn)
    {
        var visual = _visualInstances.Find(static v => !v.IsActive || v.ElementBehaviour.IsOrphan() && v.StateHandler.IsReusable())
            ?? Create();
        _activeVisualisations[item] = visual;
        _orphanVisualisations.Remove(visual);
        visual.ElementBehaviour.Init(item, InteractionBehaviour);
        visual.IsActive = true;
        visual.MainComponent.Init(_transformDataMap[item]);
        visual.MainComponent.Transform.Position = item.Transform.Position;
        if (playFadeIn)
            visual.StateHandler.OnAddedToLayoutGroup();
    }

    private VisualInstance Create()
    {
        TElement element = null!;
        VisualParent.Add(typeof(TElement).Name, new RectTransform(Place.At(0, 0, _size.X, _size.Y)), o =>
            element = _template(new UiBuilder(o))
        );
        var made = element.Object;
        var visual = new VisualInstance(
            element,
            made.Get<ILayoutElementHandler>() ?? made.Add<DefaultLayoutElementAnimator>(),
            made.Get<LayoutAnimatorVisualElementBehaviour>() ?? made.Add<LayoutAnimatorVisualElementBehaviour>()
        );
        _visualInstances.Add(visual);
        return visual;
    }

    // ---- the commands

    private void Add(TData? data, LayoutPlacement placement, bool playFadeIn)
    {
        if (data == null)
        {
            Log.Error("Reference data is null", GetType().Name);
            return;
        }
        bool isNew = !_transformDataMap.ContainsKey(data);
        if (isNew)
        {
            var item = VirtualLayoutParent.Object.Add(
                $"Virtual {typeof(TElement).Name}",
                new RectTransform(Place.At(0, 0, _size.X, _size.Y))
            );
            _transformDataMap.Add(item, data);
            if (playFadeIn)
                _newlyCreated.Add(item);
            VirtualLayoutParent.Ask();
        }
        if (!isNew || placement == LayoutPlacement.Front)
            _transformDataMap[data].Index = placement == LayoutPlacement.Front ? 0 : int.MaxValue;
    }

    private void Remove(TData? data)
    {
        if (data == null)
            return;
        if (!_transformDataMap.ContainsKey(data))
        {
            Log.Error($"Instance does not exists with the given data={data}", GetType().Name);
            return;
        }
        var item = _transformDataMap[data];
        _transformDataMap.Remove(item);
        _newlyCreated.Remove(item);
        if (_activeVisualisations.Remove(item, out var visual))
        {
            visual.StateHandler.OnRemovedFromLayoutGroup();
            _orphanVisualisations.Add(visual);
        }
        item.Destroy();
    }
}
