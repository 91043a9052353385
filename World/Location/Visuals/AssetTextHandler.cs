using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.Engine.Text;

namespace Quarrymoor.World.Location.Visuals;

/// <summary>The words over a thing: a price with the sign of energy. They stand upright however the thing is turned.</summary>
public sealed class AssetTextHandler : Component
{
    private const float Size = .4f;

    /// <summary>On the near half of the thing: the cell behind it is somewhere to walk to.</summary>
    private static readonly Vector3 Place = new(0, .1f, -.12f),
        OverSomebody = new(0, .72f, .1f),
        OverTheDelver = new(0, 1.15f, .1f);

    /// <summary>Dark on paper, as the player's own lunch is written: all that is gold can be used.</summary>
    private static readonly Vector4 Ink = Tint.Of(0x3A2418);

    private string _text = "";
    private bool _textShown,
        _iconShown,
        _isBehindSomebody,
        _isUnderTheDelver;

    // made when first asked for: also while the thing is switched off
    private WorldText Label => field ??= MakeLabel();

    private WorldText MakeLabel()
    {
        WorldText label = null!;
        Object.Add("Price", o =>
        {
            o.Transform.LocalPosition = Place;
            label = o.Add<WorldText>(static t =>
            {
                (t.Size, t.Enabled) = (Size, false);
                (t.Color, t.Outline) = (Ink, default);
                t.Plate = t.Host.Get<Assets>().Find<Picture>("kit/price");
            });
        });
        return label;
    }

    /// <summary>Carries the arrows of what can be turned.</summary>
    public SceneObject RotationHolder => field ??= Object.Add("Rotation");

    public void SetText(string text)
    {
        _text = text;
        Show();
    }

    /// <summary>What fades also becomes smaller: so it can be read to the end.</summary>
    public void SetTextColor(Vector4 color) => (Label.Color, Label.Size) = (color, Size * (.7f + .3f * color.W));

    public Vector4 GetTextColor() => Label.Color;

    /// <summary>The player stands before it: the words rise over the hat, or they would lie on it.</summary>
    public void SetBehindSomebody(bool value)
    {
        _isBehindSomebody = value;
        Rise();
    }

    /// <summary>The delver sits on it, and is to be seen there.</summary>
    public void SetUnderTheDelver(bool value)
    {
        _isUnderTheDelver = value;
        Rise();
    }

    private void Rise() =>
        Label.Transform.LocalPosition =
            _isUnderTheDelver ? OverTheDelver
            : _isBehindSomebody ? OverSomebody
            : Place;

    public void ShowText(bool isVisible)
    {
        _textShown = isVisible;
        Show();
    }

    public void ShowEnergyIcon(bool isVisible)
    {
        _iconShown = isVisible;
        Show();
    }

    public void ShowRotationHolder(bool isShow) => RotationHolder.Active = isShow;

    private void Show()
    {
        Label.Text = _textShown ? _text : "";
        Label.Icon = _iconShown ? Host.Get<Assets>().Find<Picture>("icons/lunch") : null;
        Label.Enabled = _textShown || _iconShown;
        Transform.Rotation = Quaternion.Identity;
    }
}
