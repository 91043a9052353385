/*
 * Shows the artifact part that lay in a chest, with the camera on that chest and the rest of the
 * interface hidden. For an ordinary chest Init goes straight to Show. For a premium chest the
 * sheet stays hidden while TakeAndShow waits a frame and claims the loot, and only then does Show
 * run. Show reads the part from the chest's rewards, fills the sheet and starts the opening
 * sequence. Claim plays the closing sequence, which closes the popup at its end, while OpenMuseum
 * closes it at once; OnClose brings the interface back.
 */
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Motion;
using Quarrymoor.Engine.Routines;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Location;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Chests;
using Quarrymoor.Ui.Tutorial;
using Quarrymoor.World.Cinematics;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.Sequences;
using Quarrymoor.World.Popups;

namespace Quarrymoor.Ui.Museum;

/// <summary>A chest in which a part of an artifact lay.</summary>
public sealed record FoundPart(IReadOnlyTileModel Chest) : IShownBy<ArtifactPartPopupBehaviour>;

/// <summary>
/// The part that was found, on the dark shape of what it belongs to. An ordinary chest has given it already, a heavy one gives it now.
/// </summary>
public sealed class ArtifactPartPopupBehaviour : CameraFocusPopupBehaviour<FoundPart>
{
    /// <summary>
    /// Names under which Build stores the two sequences; Show and Claim start them by the same
    /// names.
    /// </summary>
    private const string ShowRewards = "ShowRewards",
        ClaimRewards = "ClaimRewards";
    private const float Width = 600,
        Height = 600;

    private ArtifactHolderBehaviour _artifactHolder = null!;
    private SceneObject _checkMark = null!;
    private Label _titleText = null!,
        _descriptionTitleText = null!,
        _descriptionText = null!;
    private Button _museumButton = null!,
        _claimButton = null!;
    private SequenceControllerBehaviour _sequenceController = null!;
    private Image _sheet = null!;

    protected override System.Numerics.Vector4 Veil => Inks.DimSpeech;
    /// <summary>
    /// Follows the sheet, so the popup does not count as shown while a premium chest is still being
    /// claimed.
    /// </summary>
    protected override bool IsShown => _sheet.Object.Active;

    protected override void Build(UiBuilder ui)
    {
        _sheet = ui.Paper(
            Width,
            Height,
            null,
            paper =>
            {
                paper.Piece("vitrine", Place.Top(44, 320, 320), glass =>
                    _artifactHolder = ArtifactHolderBehaviour.Build(glass, Place.Fill(34))
                );
                _checkMark = paper.Icon("icons/check", Place.Top(34, 72, 72) with { Position = new(150, -34) }).Object;
                _descriptionTitleText = paper.Label("", Styles.Strong, Place.Top(376, 520, 34), Align.Center);
                _descriptionText = paper.Label("", Styles.Body with { Color = Inks.SoftInk }, Place.Top(410, 520, 56), Align.Center);
                _museumButton = paper.Brass("POPUP_MUSEUM", Place.BottomLeft(36, 32, 256, 84), OpenMuseum, "icons/cabinet");
                _claimButton = paper.Brass("TAKE_IT", Place.Bottom(32, 256, 84), Claim, main: true);
                _titleText = paper.Sign("", System.Numerics.Vector2.Zero, Width - 136);
            },
            OnClosePopup
        );
        _sheet.Rect.AnchoredPosition = new(284, 0);
        _sheet.Tall(Place.Center(Width, Height, 0, -270));
        var graph = _sheet.Object.Add<GraphController>(g => g.Address = "Animations/FoundPart");
        // Both sequences drive the same graph and wait for its "Done" output. The closing one
        // enters at "Out", waits another 0.3 and only then closes the popup, so the sheet is not
        // removed in the middle of its motion.
        _sequenceController = Object
            .Add<SequenceControllerBehaviour>()
            .Has(ShowRewards, new SequenceNodeAnimGraph(graph, input: "In", output: "Done"))
            .Has(
                ClaimRewards,
                new SequenceNodeAnimGraph(graph, input: "Out", output: "Done"),
                new SequenceNodeDelay(.3f),
                new SequenceNodeCallFunction(_ => OnClosePopup())
            );
    }

    protected override void Init(FoundPart found)
    {
        // The same source is given for both kinds of chest, and OnClose must name it again to undo
        // this.
        Context.IngameManager.HideUI(HideUISourceType.PREMIUM_CHEST, stripes: false);
        FocusCamera(found.Chest.ReadOnlyLocationModel, found.Chest.LocationTileDefinition);
        // Hidden only for a premium chest, whose part is not yet in the player's hands.
        // TakeAndShow switches it on.
        _sheet.Object.Active = found.Chest is not IReadOnlyPremiumChestTileModel;
        if (found.Chest is IReadOnlyPremiumChestTileModel heavy)
            Start(TakeAndShow(heavy));
        else
            Show(found.Chest);
    }

    private IEnumerator<Wait> TakeAndShow(IReadOnlyPremiumChestTileModel chest)
    {
        // Lets the current frame finish before the loot is claimed.
        yield return Wait.EndOfFrame;
        // Must come before Show, which counts the owned parts in the model: the new part is meant
        // to be among them.
        chest.ReadOnlyLocationModel.ProcessClaimPremiumChestLootCommand(
            GameModelContext.CommandProcessorType.Server,
            chest.LocationTileDefinition.Id
        );
        _sheet.Object.Active = true;
        Show(chest);
    }

    private void Show(IReadOnlyTileModel chest)
    {
        var (model, definitions) = (Context.GameModelContext.ArtifactsModelReadOnly, Context.GameModelContext.Definitions);
        // Looks at the first reward only. It must be an artifact part, and its value must be the
        // id of a known one; an empty list, another kind of item or an unknown id is logged as an
        // error and closes the popup.
        if (
            chest.GetRewards().All is not [{ Id: ItemType.ArtifactPart } item, ..]
            || definitions.GetArtifactPartDefinition(new(item.Value)) is not { } part
        )
        {
            Model.Framework.Log.Error($"There is no part of an artifact in {chest.LocationTileDefinition.Id}.");
            OnClosePopup();
            return;
        }
        var artifact = definitions.GetArtifactDefinition(part.ArtifactDefinitionId)!;
        int owned = model.GetCollectArtifactPartsCount(artifact.Id, definitions),
            total = definitions.GetArtifactPartDefinitions(artifact.Id).Count;
        // Naming the part makes the holder draw it alone on the dark shape, even when the artifact
        // is complete.
        _artifactHolder.Init(artifact.Id, part.Id);
        LocalizationBehaviour.Handle(_titleText, artifact.NameLocaKey);
        LocalizationBehaviour.Handle(_descriptionTitleText, "GUI231", owned, total);
        LocalizationBehaviour.Handle(_descriptionText, part.DescriptionLocaKey);
        // With 4 of 5 parts the claim button stands alone in the middle. With 5 of 5 the check
        // mark and the museum button appear, and the claim button moves to the right to make room.
        bool isWhole = owned >= total;
        (_checkMark.Active, _museumButton.Object.Active) = (isWhole, isWhole);
        _claimButton.Rect.Set(isWhole ? Place.BottomRight(36, 32, 256, 84) : Place.Bottom(32, 256, 84));
        // Claim switches it off, so each showing has to switch it on again.
        _claimButton.Interactable = true;
        _sequenceController.RunOrScheduleSequence(ShowRewards);
    }

    private void OpenMuseum()
    {
        // Leaves without the closing sequence: the camera is released and this popup closed before
        // the museum opens.
        ResetCamera();
        OnClosePopup();
        Context.PopupManager.Open<MuseumPopupBehaviour>();
    }

    private void Claim()
    {
        // A second press would start the closing sequence again while it runs.
        _claimButton.Interactable = false;
        ResetCamera();
        Context.EventAggregator.Trigger(new TutorialHideHandEvent());
        // Sends no command to the model, as the part was given before the sheet appeared. All that
        // is left is to play the sheet out and close.
        _sequenceController.RunOrScheduleSequence(ClaimRewards);
    }

    protected override void OnClose()
    {
        base.OnClose();
        // Stands in OnClose and not in the buttons, so the interface also returns when the popup
        // closes on an error or by a tap beside the sheet.
        Context.IngameManager.ShowUI(HideUISourceType.PREMIUM_CHEST);
    }
}
