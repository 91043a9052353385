using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Museum;

/// <summary>
/// An artifact as far as it was found: its dark shape, and on it the parts that are there. All drawings of an artifact have the same
/// frame, so that each part lies where it belongs.
/// </summary>
public sealed class ArtifactHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private static readonly Vector4 Shadow = Tint.Of(0x1A2A30),
        Lamp = Tint.Of(0xFFD98A, .85f),
        BlueLight = Tint.Of(0x9FE0F5, .75f),
        WhiteLight = Tint.Of(0xFFFFFF, .16f);

    private Image _light = null!,
        _shadowImage = null!,
        _fullImage = null!;
    private SceneObject _partsHolder = null!;

    /// <param name="hasLights">a lamp over what was put together, and a blue light over what can be</param>
    internal static ArtifactHolderBehaviour Build(UiBuilder ui, in Place place, bool hasLights = true)
    {
        ArtifactHolderBehaviour holder = null!;
        ui.Box("Artifact", place, box =>
        {
            holder = box.Object.Add<ArtifactHolderBehaviour>();
            holder._light = box.Image("art/glow", Place.Fill(-50));
            (holder._light.Catches, holder._light.Enabled) = (false, hasLights);
            holder._shadowImage = Drawing(box);
            holder._partsHolder = box.Box("Parts", Place.Fill()).Object;
            holder._fullImage = Drawing(box);
        });
        return holder;
    }

    private static Image Drawing(UiBuilder ui) =>
        ui.Part<Image>("Drawing", Place.Fill(), static i => (i.KeepAspect, i.Catches) = (true, false));

    /// <param name="showSpecificPart">only this one lies on the dark shape</param>
    public void Init(ArtifactId artifactId, ArtifactPartId? showSpecificPart = null)
    {
        var (model, definitions) = (Context.GameModelContext.ArtifactsModelReadOnly, Context.GameModelContext.Definitions);
        bool isCollected = model.IsCollected(artifactId),
            isWhole = model.CanCollectArtifact(artifactId, definitions),
            isShownWhole = showSpecificPart == null && (isCollected || isWhole);
        _partsHolder.DestroyChildren();
        (_fullImage.Object.Active, _shadowImage.Object.Active) = (isShownWhole, !isShownWhole);
        var whole = Context.AssetManager.GetArtifactSpritePath(artifactId).Large;
        Context.AssetManager.SetCatalogSpriteAsync(isShownWhole ? _fullImage : _shadowImage, whole);
        _shadowImage.Color = Shadow;
        if (!isShownWhole)
            foreach (var part in definitions.GetArtifactPartDefinitions(artifactId))
                if (showSpecificPart == null ? model.HasArtifactPart(part.Id) : part.Id == showSpecificPart)
                    Context.AssetManager.SetCatalogSpriteAsync(
                        Drawing(new UiBuilder(_partsHolder)),
                        Context.AssetManager.GetArtifactPartSpritePath(part.Id).Large
                    );
        _light.Color =
            isCollected ? Lamp
            : isWhole ? BlueLight
            : WhiteLight;
    }
}
