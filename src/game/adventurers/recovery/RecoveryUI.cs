namespace OSTREL.InGame;

/// <summary>People who need help, and the ways to pay for it. For cures and rest, for one and for all.</summary>
public sealed class RecoveryUI : Column
{
    /// <param name="Presents">So many wait, and may hold what the player cannot pay with yet.</param>
    public sealed record Look(
        string Message, IReadOnlyList<PatientUI.Look> Patients, IReadOnlyList<RecoveryCellUI.Look> Ways,
        int Presents = 0);

    /// <summary>How many rows are in sight. Half of the last one tells that there are more below.</summary>
    const float PatientsAtOnce = 5.5f;

    readonly Label message = new("", TextStyle.Body) { TextAlign = Align.Center, Lines = 3 };
    readonly Repeat<PatientUI> patients;
    readonly ScrollView list;
    readonly Button presents = new("", icon: "menu_inbox") { Name = "Presents", IsVisible = false };
    readonly List<RecoveryCellUI> cells = [];
    readonly Emitter<RecoveryCellUI.Look> pay = new();
    Look shown = new("", [], []);

    public RecoveryUI()
    {
        Gap = 24;
        patients = new(() => new PatientUI(), (row, place) => row.Show(shown.Patients[place]))
        {
            RowHeight = PatientUI.RowHeight, LineGap = 0,
        };
        list = new(patients) { Inset = (8, 4) };
        Children = [message, list, presents];
    }

    /// <summary>The way to pay that the player has chosen, with all that was shown, price included.</summary>
    public Listenable<RecoveryCellUI.Look> OnPay => pay;

    public Listenable<Unit> OnPresents => presents.ToListenable();

    public void Show(Look look)
    {
        shown = look;
        message.Text = look.Message;
        (patients.Count, list.IsVisible) = (look.Patients.Count, look.Patients.Count > 0);
        list.Height = Math.Min(look.Patients.Count, PatientsAtOnce) * PatientUI.RowHeight + 8;
        patients.Refresh();
        presents.IsVisible = look.Presents > 0;
        presents.Text = Localizer.GetStringFormat("CARE_PRESENTS", look.Presents);
        while (cells.Count < look.Ways.Count)
            cells.Add(NewCell(cells.Count));
        foreach (var (cell, way) in cells.Zip(look.Ways))
            cell.Show(way);
    }

    RecoveryCellUI NewCell(int place)
    {
        var cell = new RecoveryCellUI($"Pay {place + 1}");
        cell.OnPay.Listen(_ => pay.Emit(shown.Ways[place]));
        Add(cell);
        return cell;
    }
}
