/*
 * Shows a heading and a row of medals for the loot that can be found in a place. Finds builds the
 * box and returns its FindsRow without medals. Show fills it and can be called again with another
 * list, since it clears the old medals first.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.Client.Texts;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Quarrymoor.Model.Definitions;
using Quarrymoor.Model.Values;
using Quarrymoor.Ui.Hud;
using Quarrymoor.World;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Map;

/// <summary>What can be found somewhere: one medal for each kind, without a number.</summary>
public sealed class FindsRow : ThornEngineBehavior<PresentationContext>
{
    public Stack Row { get; set; } = null!;
    public Label Heading { get; set; } = null!;

    /// <summary>Without anything to show it is not there.</summary>
    /// <param name="isOver">all of it was found</param>
    public void Show(List<LootPayloadData>? finds, bool isOver = false)
    {
        LocalizationBehaviour.Handle(Heading, isOver ? "LOCATION_FOUND" : "LOCATION_FINDS");
        Row.Object.DestroyChildren();
        var definitions = Context.GameModelContext.Definitions;
        // Loot that is not a material always passes. A material passes only if it has a definition
        // that shows in the inventory. A null list stays null.
        var seen = finds?.FindAll(f =>
            f.ItemVo.Id != ItemType.Material || definitions.GetMaterialDefinition(f.ItemVo.Value)?.IsShowInInventory() == true
        );
        // False for a null list as well as for an empty one, so the box also disappears when the
        // filter has removed everything.
        Object.Active = seen is { Count: > 0 };
        foreach (var find in seen ?? [])
            Row.Object.With(row =>
                row.Piece("medal", Place.At(0, 0, 64, 64), medal =>
                        Context.AssetManager.SetItemVoSpriteUI(
                            medal.Part<Image>("Find", Place.Center(44, 44), static i => (i.KeepAspect, i.Catches) = (true, false)),
                            find.ItemVo
                        )
                    )
                    .Explains(find.ItemVo)
            );
    }
}

internal static class FindsPieces
{
    public static FindsRow Finds(this UiBuilder ui, in Place place)
    {
        // Set inside the callback, once the row and heading it needs have been made.
        FindsRow finds = null!;
        ui.Box("Finds", place, f =>
        {
            var heading = f.Text("LOCATION_FINDS", Styles.Strong, Place.Left(6, 240, 60), Align.Left);
            var row = f.Row(Place.Right(0, 320, 68), 12, static _ => { }, static r => r.Align = Align.Right);
            finds = f.Object.Add<FindsRow>(r => (r.Row, r.Heading) = (row, heading));
        });
        return finds;
    }
}
