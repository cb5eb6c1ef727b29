import { afterNextRender, Component, ElementRef, input, OnDestroy, viewChild } from '@angular/core';
import { ArcElement, Chart, DoughnutController } from 'chart.js';

Chart.register(ArcElement, DoughnutController);

/** A ring that is filled so many percent, with the number in its middle. */
@Component({
  selector: 'app-doughnut',
  template: `
    <canvas #canvas width="70" height="70"></canvas>
  `,
})
export class DoughnutComponent implements OnDestroy {
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  readonly percent = input.required<number>();
  private chart?: Chart;

  constructor() {
    afterNextRender(() => {
      this.chart = new Chart(this.canvas().nativeElement, {
        type: 'doughnut',
        data: {
          datasets: [
            {
              data: [this.percent(), Math.max(0, 100 - this.percent())],
              backgroundColor: ['#259fd8', '#7fcfd0'],
              borderWidth: 1.4,
            },
          ],
        },
        options: { animation: false, responsive: false, devicePixelRatio: 2, cutout: '70%', events: [] },
        plugins: [{ id: 'number', afterDraw: (chart) => this.writeNumber(chart) }],
      });
    });
  }

  ngOnDestroy() {
    this.chart?.destroy();
  }

  private writeNumber({ ctx, width, height }: Chart) {
    ctx.save();
    ctx.font = 'bold 14px Ubuntu, sans-serif';
    ctx.textAlign = 'center';
    ctx.textBaseline = 'middle';
    ctx.fillStyle = '#000';
    ctx.fillText(`${this.percent()}%`, width / 2, height / 2);
    ctx.restore();
  }
}
