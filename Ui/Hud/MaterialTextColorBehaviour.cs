using System.Numerics;
using Quarrymoor.Client.Framework;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Model.Values;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Hud;

/// <summary>Writes an amount in the colour of its material, or in red when the player has too little.</summary>
public sealed class MaterialTextColorBehaviour : ThornEngineBehavior<PresentationContext>
{
    private Vector4? _color;

    /// <summary>Keeps the colour that its label was given.</summary>
    public bool IgnoreMaterialColor { get; set; }
    public Label Label
    {
        get => field ??= Object.Get<Label>()!;
        set;
    }

    public Vector4 GetTextColor(ItemVO item) =>
        (item.Id == ItemType.Material ? Context.GameModelContext.Definitions.GetMaterialDefinition(item.Value)?.Color : null) ?? Remembered;

    public void SetTextColor(ItemVO item)
    {
        _color = IgnoreMaterialColor ? Remembered : GetTextColor(item);
        Apply(_color.Value);
    }

    /// <summary>Until the next item is shown.</summary>
    public void SetNotEnoughColor()
    {
        _color = Remembered;
        Apply(Inks.TooDear);
    }

    private Vector4 Remembered => _color ?? Label.Style.Color;

    private void Apply(Vector4 color) => Label.Style = Label.Style with { Color = color };
}
