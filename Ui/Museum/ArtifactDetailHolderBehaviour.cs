/*
 * Shows one artifact of a museum chapter with its parts and its reward, and lets the player page
 * through the chapter and collect what is complete. Init finds the slots of the chapter and the
 * index of the wanted one; everything on show is then drawn by ShowArtifact from the model and
 * that index. Paging, a collected event and a refused collection all come back to ShowArtifact, so
 * the state of each control is decided there. Init must run before ShowArtifact, as there is no
 * slot to read until then.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Camp;
using Quarrymoor.Ui.Hud;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;
using Quarrymoor.World.Interface.References;

namespace Quarrymoor.Ui.Museum;

/// <summary>One artifact behind glass, where its parts are, and what the whole of it brings.</summary>
public sealed class ArtifactDetailHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    private ArtifactHolderBehaviour _artifactHolder = null!;
    private Button _nextArtifact = null!,
        _prevArtifact = null!,
        _collectButton = null!;
    private Label _partsAmount = null!,
        _nameText = null!,
        _aboutText = null!,
        _playMoreText = null!;
    private SceneObject _partsHolder = null!,
        _zeroParts = null!;
    private Image _rewardsHolder = null!;
    private Stack _rewardsList = null!,
        _infoHolder = null!;
    private ScrollView _scrollView = null!;
    /// <summary>
    /// The slots of one chapter, in the order in which the two arrows go through them. Replaced by
    /// each Init.
    /// </summary>
    private List<MuseumSlotDefinition> _chapterSlots = [];
    /// <summary>
    /// Index into _chapterSlots. ShowArtifact switches the arrows off at both ends, which is what
    /// keeps it in range.
    /// </summary>
    private int _slotIndex;

    /// <summary>
    /// Looked up anew on each use, so it follows _slotIndex. Whoever needs the same artifact for
    /// longer must hold it in a local.
    /// </summary>
    private ArtifactDefinition Artifact =>
        Context.GameModelContext.Definitions.GetArtifactDefinition(_chapterSlots[_slotIndex].ArtifactId)!;

    // ---- how it looks

    internal static ArtifactDetailHolderBehaviour Build(UiBuilder ui)
    {
        var detail = ui.Object.Add<ArtifactDetailHolderBehaviour>();
        ui.Vitrine(
                Place.At(24, 24, 556, 576),
                vitrine =>
                {
                    detail._artifactHolder = ArtifactHolderBehaviour.Build(vitrine, Place.Bottom(104, 440, 440));
                    detail._artifactHolder.Tall(Place.Bottom(104, 370, 370));
                    detail._zeroParts = vitrine.Icon("icons/question", Place.Center(128, 128, 0, 40)).Object;
                    vitrine.Panes(Place.Fill(27, 27, 27, 108), 1);
                },
                shelf =>
                {
                    (detail._prevArtifact, detail._partsAmount, detail._nextArtifact) = shelf.Pages(
                        detail.OnPrevButtonClick,
                        detail.OnNextButtonClick,
                        300
                    );
                    // The holder is the parent of the number, so hiding it takes along whatever
                    // else lies in that parent.
                    detail._partsHolder = detail._partsAmount.Object.Parent!;
                    detail._prevArtifact.Named("museum_previous");
                    detail._nextArtifact.Named("museum_next");
                }
            )
            .Tall(Place.At(18, 30, 652, 504));
        detail.BuildText(ui);
        return detail;
    }

    private void BuildText(UiBuilder ui)
    {
        _nameText = ui.Label("", Styles.Heading, Place.At(608, 26, 600, 44)).Tall(Place.At(24, 548, 640, 44));
        _aboutText = ui.Label("", Styles.Body with { Size = 22, Color = Inks.SoftInk }, Place.At(608, 68, 600, 32))
            .Tall(Place.At(24, 590, 640, 32));
        // Lies in the same spot as the name and the description. ShowArtifact shows either this
        // text or those two, never both.
        _playMoreText = ui.Text("ARTIFACT_PLAY_MORE", Styles.Heading with { Size = 28 }, Place.At(608, 26, 600, 72))
            .Tall(Place.At(24, 548, 640, 72));
        _scrollView = ui.Scroll(Place.At(600, 104, 620, 412), content => _infoHolder = content.Object.Add<Stack>(static s =>
                {
                    s.Vertical = true;
                    s.Spacing = 2;
                    s.FitsWidth = true;
                    s.FitsHeight = true;
                    s.Padding = new(6, 6, 6, 6);
                }))
            .Tall(Place.At(28, 628, 640, 424));
        _rewardsHolder = ui.Piece("inset", Place.At(608, 526, 596, 74), inset =>
            {
                inset.Text("ARTIFACT_FOR_THE_WHOLE", Styles.Strong with { Size = 22 }, Place.Left(20, 170, 60));
                _rewardsList = inset.Row(Place.Left(190, 200, 56), 22, static _ => { }, static r => r.Align = Align.Center);
                _collectButton = inset.Brass("TAKE_IT", Place.Right(-2, 200, 84), OnCollectButtonClick, main: true);
            })
            .Tall(Place.At(24, 1060, 640, 74));
    }

    // ---- what it shows

    public void Init(MuseumSlotId museumSlotId)
    {
        var definitions = Context.GameModelContext.Definitions;
        // The wanted slot only serves to find its chapter; First throws if no slot has this id.
        _chapterSlots = definitions.MuseumSlotsOf(definitions.Get<MuseumSlotDefinition>().First(s => s.Id == museumSlotId).QuestChapterId);
        _slotIndex = _chapterSlots.FindIndex(s => s.Id == museumSlotId);
        ShowArtifact();
    }

    /// <summary>
    /// Listens only while enabled, and OnDisable takes back the same handler. The event redraws the
    /// artifact on show, whichever one was collected.
    /// </summary>
    protected override void OnEnable() => RegisterEvent<ArtifactsModel.ArtifactCollectedEvent>(OnCollected);

    protected override void OnDisable() => UnregisterEvent<ArtifactsModel.ArtifactCollectedEvent>(OnCollected);

    private void OnCollected(ArtifactsModel.ArtifactCollectedEvent _) => ShowArtifact();

    public void ShowArtifact()
    {
        var (model, definitions, artifact) = (
            Context.GameModelContext.ArtifactsModelReadOnly,
            Context.GameModelContext.Definitions,
            Artifact
        );
        // Of 5 parts, 0 owned is unknown: question mark and the hint to play more. 3 owned is
        // known: name, description and "3/5". 5 owned can be collected. A collected artifact
        // counts as known whatever number of parts is owned.
        var parts = definitions.GetArtifactPartDefinitions(artifact.Id);
        int owned = model.GetCollectArtifactPartsCount(artifact.Id, definitions);
        bool isCollected = model.IsCollected(artifact.Id),
            isKnown = isCollected || owned > 0,
            canBeCollected = owned == parts.Count;
        _artifactHolder.Init(artifact.Id);
        (_zeroParts.Active, _playMoreText.Object.Active) = (!isKnown, !isKnown);
        (_nameText.Object.Active, _aboutText.Object.Active) = (isKnown, isKnown);
        LocalizationBehaviour.Handle(_nameText, artifact.NameLocaKey);
        LocalizationBehaviour.Handle(_aboutText, artifact.DescLocaKey);
        // The count only matters until the artifact is collected.
        _partsHolder.Active = !isCollected;
        _partsAmount.Text = $"{owned}/{parts.Count}";

        // The rows are built anew on each call, so those of the artifact shown before have to go
        // first.
        _infoHolder.Object.DestroyChildren();
        foreach (var part in parts)
            _infoHolder.Object.With(list => ArtifactPartInfoHolderBehaviour.Build(list).Init(part, isCollected));
        // Back to the top, where 1 is the upper end, so that a new artifact does not start in the
        // middle of its list.
        _scrollView.Position = new(0, 1);

        // The reward is offered while the artifact is not collected, even with parts missing, so
        // that the player sees what the whole is worth. Without RewardsJson there is nothing to
        // show, and this check also guards the read of Reward below.
        _rewardsHolder.Object.Active = (!isCollected || canBeCollected) && artifact.RewardsJson != null;
        if (_rewardsHolder.Object.Active)
            ShowRewards(artifact.Reward!.Value);
        _collectButton.Object.Active = canBeCollected;
        // Undoes the lock set by OnCollectButtonClick, whether the collection went through or was
        // refused.
        _collectButton.Interactable = true;
        (_prevArtifact.Interactable, _nextArtifact.Interactable) = (_slotIndex > 0, _slotIndex < _chapterSlots.Count - 1);
    }

    private void ShowRewards(RewardVO reward)
    {
        // Clears the prices of the artifact shown before; otherwise each redraw would add to the
        // row.
        _rewardsList.Object.DestroyChildren();
        foreach (var item in reward.All)
            _rewardsList.Object.With(row => row.Price(Place.At(0, 0, 90, 40), Styles.Number).Init(item, showAmount: true));
    }

    // ---- what can be pressed

    public void OnPrevButtonClick() => Turn(-1);

    public void OnNextButtonClick() => Turn(1);

    /// <summary>
    /// Does not check the range itself but relies on the arrows. With 4 slots the index runs from 0
    /// to 3: at 0 the previous arrow is off, at 3 the next one.
    /// </summary>
    private void Turn(int by)
    {
        _slotIndex += by;
        ShowArtifact();
    }

    public void OnCollectButtonClick()
    {
        // Stops a second press while the first is under way. The next ShowArtifact switches the
        // button on again.
        _collectButton.Interactable = false;
        // Held in a local, so that the command names the artifact that was pressed for even if
        // _slotIndex moves before the callback runs.
        var artifact = Artifact;
        // Give gets the rewards, the point on screen and the command to send. If it returns true,
        // the redraw is left to the collected event. If false, the player is told and ShowArtifact
        // restores the button.
        if (
            Context.Give(artifact.RewardsJson == null ? [] : artifact.Reward!.Value.All, _rewardsList.Rect.Center, () =>
                Context.GameModelContext.Process(new ArtifactCollectInputData(artifact.Id), GameModelContext.CommandProcessorType.Server)
            )
        )
            return;
        Context.TellRefused();
        ShowArtifact();
    }
}
