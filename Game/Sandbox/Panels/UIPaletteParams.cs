/*
 * Edits the numbered colours in the palette of the level's light. Two widgets choose a category
 * and an entry, and the others show that entry's number, colour and cover. WriteParameters either
 * takes over a new choice or writes into the chosen entry, never both in one pass. The buttons go
 * through Change, which edits the palette, applies it with Show and asks for a new read.
 */
using System.Numerics;
using Quarrymoor.Game.Sandbox.Widgets;
using Quarrymoor.World.Light.Blocks;
using Quarrymoor.World.Light.Palette;

namespace Quarrymoor.Game.Sandbox.Panels;

/// <summary>The colours of a place that things know by numbers. They are kept with its light.</summary>
public sealed class UIPaletteParams : UICommonParamsHandler
{
    /// <summary>
    /// Both count from 0, while the widgets count from 1. They may point past the end, for instance
    /// after a removal.
    /// </summary>
    private int _category,
        _entry;

    public UIParameterFloat? Category { get; set; }
    public UIParameterFloat? Entry { get; set; }
    public UIParameterFloat? Number { get; set; }
    public UIParameterFloat? Red { get; set; }
    public UIParameterFloat? Green { get; set; }
    public UIParameterFloat? Blue { get; set; }

    /// <summary>How much of a thing it covers.</summary>
    public UIParameterFloat? Cover { get; set; }

    private WorldPaletteParameters? Palette => Level?.UnlitSystem?.WorldPaletteParams;
    /// <summary>
    /// Null when the index lies outside the list, so a stale choice counts as no choice.
    /// </summary>
    private ColorCategory? ChosenCategory => Palette?.WorldPaletteEditor.CategoryIDs.ElementAtOrDefault(_category);
    private ColorCategoryID? Chosen => ChosenCategory?.IDList.ElementAtOrDefault(_entry);

    public override void ReadParameters()
    {
        Read(Category, _category + 1);
        Read(Entry, _entry + 1);
        // With nothing chosen, the widgets show number 0 and the values of a fresh entry that
        // belongs to no list.
        var shown = Chosen ?? new() { ID = 0 };
        Read(Number, shown.ID);
        Read(Red, shown.Color.X);
        Read(Green, shown.Color.Y);
        Read(Blue, shown.Color.Z);
        Read(Cover, shown.Rvalue);
    }

    public override void WriteParameters()
    {
        // The cast drops decimals: a widget at 3 gives index 2. An untouched widget returns its
        // old place, so the choice stays.
        var chosen = ((int)Write(Category, _category + 1) - 1, (int)Write(Entry, _entry + 1) - 1);
        // The other widgets still show the former entry, so nothing is written until the new one
        // has been read.
        if (chosen != (_category, _entry))
        {
            (_category, _entry) = chosen;
            return;
        }
        if (Chosen is not { } entry)
            return;
        entry.ID = (int)Write(Number, entry.ID);
        // The fourth component is set to 1 whatever it was before.
        entry.Color = new Vector4(Write(Red, entry.Color.X), Write(Green, entry.Color.Y), Write(Blue, entry.Color.Z), 1);
        entry.Rvalue = Write(Cover, entry.Rvalue);
        Show();
    }

    private void Read(UIParameterFloat? widget, float value) => ReadParam(this, UIParams, widget, value);

    private float Write(UIParameterFloat? widget, float value) => WriteParam(this, UIParams, widget, value);

    public void AddCategory() => Change(static p => p.AddCategory());

    public void RemoveCategory() => Change(p => p.RemoveCategory(_category));

    public void MoveUp() => Change(p => p.ReOrderCategoryUp(_category));

    public void MoveDown() => Change(p => p.ReOrderCategoryDown(_category));

    public void AddColour() =>
        Change(_ =>
        {
            // Without a chosen category nothing is added, though Change still applies the palette.
            if (ChosenCategory is { } category)
                WorldPaletteEditor.AddCategoryID(category);
        });

    public void RemoveColour() => Change(p => p.RemoveCategoryID(_category, _entry));

    /// <summary>They cover things, so that one sees which number lies where.</summary>
    public void AnyColours() =>
        Change(p =>
        {
            // The palette is generated first, so that the cover is set on the entries that are in
            // the lists afterwards.
            p.GenerateDebugPalette(Host.Random);
            foreach (var entry in p.CategoryIDs.SelectMany(static c => c.IDList))
                entry.Rvalue = .8f;
        });

    /// <summary>
    /// Does nothing without a palette. The read at the end is needed because the same two indexes
    /// may now mean another entry.
    /// </summary>
    private void Change(Action<WorldPaletteEditor> change)
    {
        if (Palette is not { } palette)
            return;
        change(palette.WorldPaletteEditor);
        Show();
        UIParams?.Call_ReadDataSequence();
    }

    private void Show()
    {
        // Callers must have made sure that there is a palette: Change checks it, and
        // WriteParameters has an entry from it.
        Palette!.GenerateRamps();
        Palette.ProcessGlobals();
    }
}
