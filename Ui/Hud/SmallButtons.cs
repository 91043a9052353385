using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Input;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Ui.Messages;
using Quarrymoor.World;

namespace Quarrymoor.Ui.Hud;

/// <summary>Says that what its button promises is still to come.</summary>
public sealed class ComminSoonButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    protected override void OnStart() =>
        Object.Get<Button>()?.SetClick(static () => Context.PopupManager.Open(new Message("GUI094", "GUI015")));
}

/// <summary>A button with nothing but a word on it.</summary>
public sealed class TextButtonBehaviour : ThornEngineBehavior<PresentationContext>
{
    public Button Button { get; set; } = null!;
    public Label Label { get; set; } = null!;

    public void Init(string labelKey, Action onClick)
    {
        LocalizationBehaviour.Handle(Label, labelKey);
        Button.SetClick(onClick);
    }
}

/// <summary>A tap opens a page in the player's browser.</summary>
public sealed class OpenHyperlink : Component, IPointerClick
{
    public string URL { get; set; } = "";

    public void SetURL(string url) => URL = url;

    public void OnPointerClick(PointerEvent pointer) => Host.Get<Application>().Open(URL);
}
