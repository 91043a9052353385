/*
 * Draws one line of an artifact's part list: a found part with its description and a check mark, a
 * missing one with a button to the island where it lies. Build makes both looks at once, and Init
 * shows one of them, sets the height of the line and decides whether the button can be pressed.
 * The part is kept for the button, which opens the island's popup.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Framework;
using Quarrymoor.Model.Quests;
using Quarrymoor.Ui.Map;
using Quarrymoor.Ui.Popups;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Log = Quarrymoor.Model.Framework.Log;

namespace Quarrymoor.Ui.Museum;

/// <summary>One part: what it is, or the way to the place where it lies.</summary>
public sealed class ArtifactPartInfoHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// Found and Missing are the two heights of a line. A missing part needs the taller one, since
    /// its button alone is 62 high.
    /// </summary>
    private const float Width = 604,
        Found = 64,
        Missing = 76;

    private Image _icon = null!,
        _medal = null!;
    private Label _descriptionText = null!;
    private SceneObject _check = null!,
        _textButtonHolder = null!;
    private Button _goToLocationButton = null!;
    /// <summary>
    /// Set by Init, and read when the button is pressed.
    /// </summary>
    private ArtifactPartDefinition _artifactPartDefinition = null!;

    internal static ArtifactPartInfoHolderBehaviour Build(UiBuilder ui)
    {
        ArtifactPartInfoHolderBehaviour line = null!;
        ui.Box("Part", Place.At(0, 0, Width, Found), l =>
        {
            line = l.Object.Add<ArtifactPartInfoHolderBehaviour>();
            var card = l.Piece("card", Place.Fill());
            card.Color = Inks.Leads;
            // The card is also the background of the missing look: its caption and button are its
            // children, so switching this one object hides them all.
            line._textButtonHolder = card.Object;
            line._medal = l.Piece("medal", Place.Left(6, 52, 52), medal =>
                line._icon = medal.Part<Image>("Icon", Place.Center(40, 40), i => (i.KeepAspect, i.Catches) = (true, false))
            );
            line._descriptionText = l.Label("", Styles.Body with { Size = 22, Least = 17 }, Place.Fill(72, 0, 62, 2));
            line._check = l.Icon("icons/check", Place.Right(10, 40, 40)).Object;
            card.Object.With(c =>
            {
                c.Text("ARTIFACT_PART_MISSING", Styles.Strong with { Size = 22 }, Place.Left(72, 200, 60));
                line._goToLocationButton = c.Brass("", Place.Right(8, 300, 62), line.OnGoToLocationButtonClick, "icons/map");
            });
        });
        return line;
    }

    public void Init(ArtifactPartDefinition part, bool isCollected)
    {
        var model = Context.GameModelContext;
        _artifactPartDefinition = part;
        // Once the whole artifact is collected each part counts as found, without asking the model
        // for the single part.
        bool isFound = isCollected || model.ArtifactsModelReadOnly.HasArtifactPart(part.Id);
        ((RectTransform)Transform).Height = isFound ? Found : Missing;
        _descriptionText.Object.Active = isFound;
        _check.Active = isFound;
        _textButtonHolder.Active = !isFound;
        LocalizationBehaviour.Handle(_descriptionText, part.DescriptionLocaKey);
        Context.AssetManager.SetCatalogSpriteAsync(_icon, Context.AssetManager.GetArtifactPartSpritePath(part.Id));
        (_icon.Color, _medal.Color) = isFound ? (Inks.White, Inks.White) : (Inks.NotFound, Tint.Of(0xE9D6AE));

        // A raw id of 0 means that no place is set. It is tested first, so the quests are not
        // asked about an island that does not exist.
        bool isAllowed =
            part.MapIslandIdRaw != 0
            && model.QuestsModelReadOnly.IsLocationAllowed(part.MapIslandId, model.Definitions, model.MaterialsModelReadOnly);
        // Logged for found parts too, since the gap is in the definitions and not in the player's
        // progress.
        if (part.MapIslandIdRaw == 0)
            Log.Warning($"Missing artifact part location reference. {part.Id}");
        _goToLocationButton.Interactable = isAllowed;
        // The button bears the name of the place only when the player may go there, and a general
        // text otherwise. An allowed island must have a definition, or reading its name throws.
        _goToLocationButton.Says(isAllowed ? model.Definitions.GetMapIslandDefinition(part.MapIslandId)!.LocationNameLocaKey : "GUI239");
    }

    /// <summary>
    /// The button is off unless Init found a place that is allowed, so a press comes with an island
    /// id that is set.
    /// </summary>
    public void OnGoToLocationButtonClick() => Context.PopupManager.Open(new IslandInfo(_artifactPartDefinition.MapIslandId));
}
