using System.Numerics;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Values;

namespace Quarrymoor.World.Workshop;

/// <summary>The cell under the pointer; told in every frame while a developer looks on.</summary>
public readonly record struct DebugPanelMousePositionEvent(GridPosition HitGridPosition) : IEvent;

public readonly record struct DebugPanelCameraPositionEvent(Vector3 Position) : IEvent;

/// <summary>All of the interface was unlocked.</summary>
public readonly record struct DebugPanelChangedEvent : IEvent;

/// <summary>Makes taps as inexact as those of a finger.</summary>
public sealed class FingerCursor : Engine.IHostPart
{
    private const float Reach = 64;
    private Engine.Host _host = null!;

    public bool IsEnabled { get; set; }

    public void Attach(Engine.Host host) => _host = host;

    public Vector2 Blur(Vector2 tap) =>
        IsEnabled ? tap + new Vector2(_host.Random.NextSingle() * 2 - 1, _host.Random.NextSingle() * 2 - 1) * Reach : tap;
}
