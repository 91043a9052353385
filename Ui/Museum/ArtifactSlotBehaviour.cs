/*
 * Builds one artifact card and keeps it in step with the artifacts model. Build creates the
 * pieces, hands them to the behaviour that sits on the card's own object, and fills them through
 * UpdateArtifact. While the card is enabled, a collected event for its artifact runs
 * UpdateArtifact again, which works everything out anew from model and definitions, so no count is
 * stored here.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Museum;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Marks;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Museum;

/// <summary>One artifact in the list. It has a name only when something of it was found.</summary>
public sealed class ArtifactSlotBehaviour : ThornEngineBehavior<PresentationContext>
{
    private ArtifactDefinition _artifactDefinition = null!;
    private Label _nameText = null!,
        _partsCollectedCountText = null!;
    private SceneObject _partsHolder = null!,
        _zeroParts = null!,
        _collectReward = null!;
    private GameNotificationBehaviour _gameNotification = null!;

    internal static void Build(UiBuilder ui, MuseumSlotDefinition slot, Action<MuseumSlotId> onDetailClick) =>
        ui.Part<Image>(
            "Card",
            Place.At(0, 0, 400, 444),
            static i => i.Color = default,
            card =>
            {
                // The definition is set while the behaviour is added, the other fields only as
                // their pieces are built below. The slot's artifact id must have a definition,
                // since UpdateArtifact reads its Id without a check.
                var item = card.Object.Add<ArtifactSlotBehaviour>(s =>
                    s._artifactDefinition = Context.GameModelContext.Definitions.GetArtifactDefinition(slot.ArtifactId)!
                );
                item._nameText = card.Label("", Styles.Name, Place.Top(10, 390, 40), Align.Center);
                ArtifactHolderBehaviour.Build(card, Place.Bottom(14, 350, 350)).Init(slot.ArtifactId);
                item._zeroParts = card.Icon("icons/question", Place.Bottom(140, 96, 96)).Object;
                item._partsHolder = card.Piece("tip", Place.Bottom(8, 104, 46), plate =>
                    item._partsCollectedCountText = plate.Label("", Styles.Name with { Size = 26 }, Place.Fill(4, 0, 4, 2), Align.Center)
                ).Object;
                item._collectReward = card.Piece("ribbon", Place.Bottom(4, 280, 54), static ribbon =>
                    ribbon.Text(
                        "ARTIFACT_WHOLE",
                        Styles.Strong with
                        {
                            Color = Inks.White,
                            Wraps = false,
                        },
                        Place.Fill(20, 2, 20, 10),
                        Align.Center
                    )
                ).Object;
                var button = card.Object.Add<Button>(static b => (b.Sound, b.Bounces) = ("press", true));
                button.SetClick(() => onDetailClick(slot.Id));
                // The mark is asked for by type alone, without the id of this artifact, so the
                // card has to decide for itself when it may be seen.
                item._gameNotification = button.Marks(GameNotificationTypeEnum.ARTIFACT_COMPLETE).Object.Get<GameNotificationBehaviour>()!;
                item._gameNotification.Holder.Rect.Set(Place.Corner(Vector2.One, new(-36, -64), new(36, 36)));
                // Stays last, because it writes to every label, piece and mark assigned above.
                item.UpdateArtifact();
            }
        );

    /// <summary>
    /// Only registers and does not read the model. What was collected while the card was off
    /// appears when the card is built anew or UpdateArtifact is called.
    /// </summary>
    protected override void OnEnable() => RegisterEvent<ArtifactsModel.ArtifactCollectedEvent>(OnCollected);

    protected override void OnDisable() => UnregisterEvent<ArtifactsModel.ArtifactCollectedEvent>(OnCollected);

    private void OnCollected(ArtifactsModel.ArtifactCollectedEvent e)
    {
        // The event carries the id of one artifact, and cards of other artifacts ignore it.
        if (e.ArtifactDefinitionId == _artifactDefinition.Id)
            UpdateArtifact();
    }

    public void UpdateArtifact()
    {
        var (model, definitions) = (Context.GameModelContext.ArtifactsModelReadOnly, Context.GameModelContext.Definitions);
        var id = _artifactDefinition.Id;
        int owned = model.GetCollectArtifactPartsCount(id, definitions),
            total = definitions.GetArtifactPartDefinitions(id).Count;
        // With 5 parts, none owned shows the question icon and "0/5" without a name. Owning 3
        // shows the name and "3/5". Owning all 5 hides the plate and brings out the ribbon and the
        // mark.
        bool isCollected = model.IsCollected(id),
            canBeCollected = owned == total;
        LocalizationBehaviour.Handle(_nameText, isCollected || owned > 0 ? _artifactDefinition.NameLocaKey : null);
        _partsCollectedCountText.Text = $"{owned}/{total}";
        _zeroParts.Active = !isCollected && owned == 0;
        _partsHolder.Active = !isCollected && !canBeCollected;
        _collectReward.Active = canBeCollected;
        _gameNotification.SetHiddenByOverride(!canBeCollected);
    }
}
