using Quarrymoor.Engine;

namespace Quarrymoor.Client.Framework;

/// <summary>The entry in the first scene: brings the application to life, and takes the scene's own picture away a second later.</summary>
public sealed class AppInitializer : Component
{
    public Template ApplicationContextTemplate { get; set; } = null!;
    public SceneObject? GraphicsRoot { get; set; }

    protected override void OnCreate()
    {
        ApplicationContextTemplate.Build(Host.Root);
        GraphicsRoot?.Destroy(1.0);
    }
}
