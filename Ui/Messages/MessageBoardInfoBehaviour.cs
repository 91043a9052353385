/*
 * Shows one letter at a time in a view that is built once and filled again for each message. Build
 * makes the fixed parts: writer, title, date and scrolling body. Init then writes a message into
 * them, replaces the body's content and builds a new panel for reward and link. Taking the reward
 * sends a claim to the model and calls Claimed, so that the owner can follow.
 */
using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model;
using Quarrymoor.Model.Messages;
using Quarrymoor.Ui.Achievements;
using Quarrymoor.Ui.Markers;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Messages;

/// <summary>One letter: its lines and pictures, what is in it, and where it leads.</summary>
public sealed class MessageBoardInfoBehaviour : ThornEngineBehavior<PresentationContext>
{
    /// <summary>
    /// A picture needs a line to itself: {{image('harbour')}} asks for harbour, but other text on
    /// that line would become part of the name.
    /// </summary>
    private const string PictureBegins = "{{image('",
        PictureEnds = "')}}";

    private Label _titleText = null!,
        _dateText = null!;
    private Image _writer = null!;
    private ScrollView _body = null!;
    private SceneObject _rewardPanel = null!,
        _slip = null!;

    /// <summary>The list says it, too.</summary>
    public Action<BoardMessage> Claimed { get; set; } = static _ => { };

    internal static MessageBoardInfoBehaviour Build(UiBuilder ui)
    {
        MessageBoardInfoBehaviour info = null!;
        ui.Box("Letter", Place.Fill(), letter =>
        {
            info = letter.Object.Add<MessageBoardInfoBehaviour>();
            // In a tall window the picture of the writer is switched off, which leaves the room to
            // the slip.
            info._writer = letter
                .Part<Image>("Writer", Place.BottomRight(12, 12, 340, 440), static i => (i.KeepAspect, i.Catches) = (true, false))
                .Tall(default, tall => info._writer.Object.Active = !tall);
            info._slip = letter
                .Piece("note", Place.At(474, 34, 470, 566), slip =>
                {
                    info._titleText = slip.Label("", Styles.Heading, Place.At(28, 22, 410, 44), Align.Left);
                    info._dateText = slip.Label("", Styles.Small with { Size = 20 }, Place.At(28, 66, 410, 28), Align.Left);
                    info._body = slip.Scroll(new Place(Vector2.Zero, Vector2.One, new(.5f, 1), new(0, -102), new(-56, -294)), static body =>
                        body.Object.Add<Stack>(static s =>
                        {
                            s.Vertical = true;
                            s.Spacing = 12;
                            s.FitsHeight = true;
                            s.Stretches = true;
                        })
                    );
                })
                .Tall(Place.Top(476, 648, 640), _ => info.FitBody())
                .Object;
        });
        return info;
    }

    /// <summary>
    /// Call it again for each letter to be shown; the parts from Build stay, and only their content
    /// changes.
    /// </summary>
    public void Init(BoardMessage message)
    {
        _titleText.Write(message.Title, message.IsLocalized);
        _dateText.Text = message.Date();
        Context.AssetManager.SetCatalogSpriteAsync(_writer, Context.AssetManager.GetMessageSprite(message.HeaderSprite ?? ""));
        CreateBodyContent(message);
        ShowRewardAndLink(message);
    }

    private void CreateBodyContent(BoardMessage message)
    {
        var content = _body.Content;
        // The body is used again, so the lines of the letter before have to go first.
        content.Object.DestroyChildren();
        content.Object.With(body =>
        {
            // "Hello\n{{image('harbour')}}" gives a label and then a picture. A missing body still
            // gives one label, with nothing in it, because splitting an empty string yields one
            // empty line.
            foreach (string line in (message.Body ?? "").Split('\n'))
                if (line.Contains(PictureBegins))
                    Context.AssetManager.SetCatalogSpriteAsync(
                        body.Part<Image>("Picture", Place.At(0, 0, 400, 200), static i => i.KeepAspect = true),
                        Context.AssetManager.GetMessageSprite(line.Replace(PictureBegins, "").Replace(PictureEnds, "").Trim())
                    );
                else
                    body.Label("", Styles.Body, Place.At(0, 0, 400, 0), Align.TopLeft)
                        .Write(line, message.IsLocalized)
                        .Object.Add<LayoutItem>();
        });
        FitBody();
    }

    /// <summary>Its lines are as long as the paper is wide, also when the window is turned.</summary>
    private void FitBody()
    {
        // The width comes first, as the lines wrap by it, then the stack is rebuilt, and only then
        // is the scroll position set. This runs after a turn of the window as well, so the reader
        // starts over at the same position.
        _body.Content.Width = _body.Rect.Width;
        _body.Content.Object.Get<Stack>()!.RebuildNow();
        _body.Position = new(0, 1);
    }

    private void ShowRewardAndLink(BoardMessage message)
    {
        // There is no panel before the first letter, hence the question mark.
        _rewardPanel?.Destroy();
        // No button comes without a link, nor for a link to which LabelOf gives no label.
        string? wayOn = message.Link == null ? null : MessageLinks.LabelOf(message.Link);
        bool hasReward = !message.Reward.IsEmpty,
            leadsOn = wayOn != null;
        _slip.With(slip =>
            _rewardPanel = slip.Box("Below", new Place(Vector2.Zero, new(1, 0), new(.5f, 0), new(0, 24), new(-40, 168)), below =>
            {
                // what is taken lies in the same place in each letter: so nobody who takes one after the other is led away
                if (hasReward)
                    below.Piece("inset", Place.Fill(0, 84, 0, 0), inset => ShowReward(inset, message));
                // With a reward, this button of height 72 goes to the top, where the inset leaves
                // 84 free. Without one it moves to the bottom.
                if (wayOn != null)
                    below.Brass(wayOn, hasReward ? Place.Top(0, 320, 72) : Place.Bottom(0, 320, 72), () =>
                        MessageLinks.Follow(Context, message.Link!)
                    );
            }).Object
        );
        _rewardPanel!.Active = hasReward || leadsOn;
    }

    private void ShowReward(UiBuilder inset, BoardMessage message)
    {
        // The filter touches only what is drawn. The claim below passes on the whole of
        // Reward.All, shown or not.
        inset.Things(
            Place.Left(18, 210, 44),
            message.Reward.All.Where(static i => Context.GameModelContext.MaterialsModelReadOnly.CanBeShown(i)),
            Align.Left
        );
        // A letter whose reward is taken gets the stamp and no button, so it offers no second
        // claim.
        if (message.IsClaimed)
        {
            inset.Icon("kit/stamp", Place.Right(40, 88, 88));
            return;
        }
        // Declared before it is made, because its own click handler uses it.
        Button claim = null!;
        claim = inset.Brass("TAKE_IT", Place.Right(8, 190, 66), () =>
        {
            // Switched off before anything is given, so a quick second tap does not claim the same
            // letter again.
            claim.Interactable = false;
            Context.Give(message.Reward.All, ((RectTransform)claim.Transform).Center, () =>
                Context.GameModelContext.Process(new ClaimMessageRewardInput(message.Id), GameModelContext.CommandProcessorType.Server)
            );
            // Called straight after Give; the empty default of Claimed makes this work without a
            // listener, too.
            Claimed(message);
        });
    }
}
