using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Location.Payloads;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Speech;

/// <summary>One page of a dialog: its letters come one by one, whatever the frame rate.</summary>
public sealed class DialogHolderBehaviour : ThornEngineBehavior<PresentationContext>
{
    public const float DELAY_PER_CHARACTER = .02f;

    private const double DoubleTap = .3;

    private float _characterRevealTimer;
    private double _begunAt;
    private Action? _next;

    public Label DialogText { get; set; } = null!;
    public Label ProgressText { get; set; } = null!;
    public Button PreviousButton { get; set; } = null!;
    public Button NextButton { get; set; } = null!;

    /// <param name="manualText">shown where there is no key</param>
    /// <param name="previous">null hides its button, as with the next</param>
    public void Init(
        string? dialogTextLoca,
        string? manualText,
        DialogTextAlignment alignment,
        string progress,
        Action? previous,
        Action? next
    )
    {
        DialogText.Say(dialogTextLoca, manualText);
        DialogText.Align = new Align((int)alignment / 2f, .5f);
        ProgressText.Text = progress;
        Offer(PreviousButton, previous);
        Offer(NextButton, next == null ? null : GoOn);
        _next = next;
        DialogText.Shown = 0;
        _characterRevealTimer = 0;
        _begunAt = Host.Clock.Time;
    }

    /// <summary>
    /// A tap while the text is still being written completes it, the next one turns the page. Whoever taps twice has not read the page that
    /// the first tap has turned to, however short it is.
    /// </summary>
    public void GoOn()
    {
        if (DialogText.Shown < DialogText.Count || Host.Clock.Time - _begunAt < DoubleTap)
            ShowAll();
        else
            _next?.Invoke();
    }

    private static void Offer(Button button, Action? click)
    {
        button.Object.Active = click != null;
        button.SetClick(click);
    }

    /// <summary>Also what the same page says in another language, when that is chosen now.</summary>
    public void ShowAll() => DialogText.Shown = int.MaxValue;

    protected override void Update()
    {
        if (DialogText.Shown == int.MaxValue)
            return;
        for (
            _characterRevealTimer += Host.Clock.Delta;
            _characterRevealTimer >= DELAY_PER_CHARACTER;
            _characterRevealTimer -= DELAY_PER_CHARACTER
        )
            DialogText.Shown++;
        if (DialogText.Shown >= DialogText.Count)
            ShowAll();
    }
}
